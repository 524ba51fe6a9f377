import { HttpParameterCodec, HttpParams } from '@angular/common/http';

/** Encodes every key and value as a URI component, so that a "+" or "&" in a password arrives as typed. */
export class StrictFormCodec implements HttpParameterCodec {
  encodeKey(key: string) {
    return encodeURIComponent(key);
  }

  encodeValue(value: string) {
    return encodeURIComponent(value);
  }

  decodeKey(key: string) {
    return decodeURIComponent(key);
  }

  decodeValue(value: string) {
    return decodeURIComponent(value);
  }
}

export function formBody(fields: Record<string, string>): HttpParams {
  return new HttpParams({ encoder: new StrictFormCodec(), fromObject: fields });
}
