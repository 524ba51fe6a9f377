import { TestBed } from '@angular/core/testing';
import { strFromU8, unzipSync } from 'fflate';

import { PhoneFiles } from '@mobile/native/phone-files';

import { FileLoggerService } from './file-logger.service';
import { LogFileService } from './log-file.service';
import { SupportPackageService } from './support-package.service';

class MemoryFiles {
  readonly texts = new Map<string, string>();
  fail = false;

  async read(path: string) {
    return this.texts.get(path)!;
  }

  async append(path: string, data: string) {
    const before = this.texts.get(path) ?? '';
    await Promise.resolve();
    if (this.fail) throw new Error('disk full');
    this.texts.set(path, before + data);
  }

  async remove(path: string) {
    this.texts.delete(path);
  }

  async makeFolder() {
    throw new Error('it exists');
  }

  async list(folder: string) {
    return [...this.texts].map(([path, text]) => {
      const lastEntry = text.trimEnd().split('\n').at(-1)!;
      return { name: path.replace(`${folder}/`, ''), mtime: Date.parse(lastEntry.slice(0, 10)) };
    });
  }
}

describe('Log files', () => {
  const files = new MemoryFiles();
  const today = 'logs/2024-05-08_log.txt';
  const settle = () => vi.advanceTimersByTimeAsync(0);

  beforeEach(() => {
    vi.useFakeTimers({ now: new Date('2024-05-08T10:00:00.000Z') });
    vi.spyOn(console, 'log').mockReturnValue();
    files.texts.clear();
    files.fail = false;
    TestBed.configureTestingModule({ providers: [{ provide: PhoneFiles, useValue: files }] });
  });

  afterEach(() => vi.useRealTimers());

  it('appends entries from before the file was open, in order, to those of an earlier run', async () => {
    files.texts.set(today, 'earlier run\n');
    const logger = TestBed.inject(FileLoggerService);
    logger.trace('first');
    logger.debug({ second: 2 });
    await TestBed.inject(LogFileService).init();
    vi.setSystemTime(new Date('2024-05-09T00:00:01.500Z'));
    logger.trace('past midnight');
    await settle();
    expect(files.texts.get(today)).toBe(
      'earlier run\n2024-05-08T10:00:00.000Z\tTRACE\tfirst\n2024-05-08T10:00:00.000Z\tDEBUG\t{"second":2}\n2024-05-09T00:00:01.500Z\tTRACE\tpast midnight\n',
    );
    expect(files.texts.size).toBe(1);
  });

  it('removes files older than a week and nothing else', async () => {
    for (const name of ['2024-05-01_log.txt', '2024-05-02_log.txt', 'notes 2001.txt'])
      files.texts.set(`logs/${name}`, name);
    await TestBed.inject(LogFileService).init();
    expect([...files.texts.keys()]).toEqual(['logs/2024-05-02_log.txt', 'logs/notes 2001.txt', today]);
  });

  it('keeps the file of a long run until a week after its last entry', async () => {
    const longRun = 'logs/2024-04-20_log.txt';
    files.texts.set(longRun, '2024-04-20T10:00:00.000Z\tINFO\tfirst\n2024-05-07T23:59:00.000Z\tINFO\tlast\n');
    await TestBed.inject(LogFileService).init();
    expect([...files.texts.keys()]).toEqual([longRun, today]);
  });

  it('writes entries again with the next one after a failure', async () => {
    const service = TestBed.inject(LogFileService);
    await service.init();
    files.fail = true;
    service.write('INFO', 'late');
    service.write('INFO', 'waits');
    await settle();
    files.fail = false;
    service.write('INFO', 'next');
    await settle();
    expect(
      files.texts
        .get(today)!
        .split('\n')
        .map(line => line.split('\t')[2]),
    ).toEqual(['late', 'waits', 'next', undefined]);
  });

  it.each([
    ['support', undefined, 'support.zip', 'a.txt'],
    ['site: a: b', 'phone', 'site a: b.zip', 'phone/a.txt'],
  ])('packs them for support as "%s" in %s', async (name, folder, fileName, entry) => {
    files.texts.set('logs/a.txt', 'Zeile mit Ümlaut\n'.repeat(5000));
    const attachment = await TestBed.inject(SupportPackageService).getSupportPackage(name, folder);
    const head = `base64:${fileName}//`;
    expect(attachment.slice(0, head.length)).toBe(head);
    const archive = unzipSync(Uint8Array.from(atob(attachment.slice(head.length)), letter => letter.charCodeAt(0)));
    expect(Object.entries(archive).map(([path, bytes]) => [path, strFromU8(bytes)])).toEqual([
      [entry, files.texts.get('logs/a.txt')],
    ]);
  });
});
