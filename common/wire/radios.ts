export enum ApiRadioBand {
  Type24Ghz = '2.4ghz',
  Type5Ghz = '5ghz',
  Type6Ghz = '6ghz',
}

export enum ApiRadioBandMapping {
  Type24GhzAnd5Ghz = '2.4ghz_and_5ghz',
  Type24GhzAnd6Ghz = '2.4ghz_and_6ghz',
  Type5GhzAnd6Ghz = '5ghz_and_6ghz',
}

export enum ApiChannelWidth {
  Type20Mhz = '20mhz',
  Type40Mhz = '40mhz',
  Type80Mhz = '80mhz',
  Type160Mhz = '160mhz',
}

export enum ApiTxPowerConfigLevel {
  Type6Dbm = '6dbm',
  Type9Dbm = '9dbm',
  Type12Dbm = '12dbm',
  Type15Dbm = '15dbm',
  Type18Dbm = '18dbm',
  Type21Dbm = '21dbm',
  Type24Dbm = '24dbm',
  Type27Dbm = '27dbm',
  Type30Dbm = '30dbm',
  Type33Dbm = '33dbm',
  RegulatoryMax = 'regulatoryMax',
}

export enum ApiTxPowerLevel {
  VeryHigh = 'very-high',
  High = 'high',
  Medium = 'medium',
  Low = 'low',
}
