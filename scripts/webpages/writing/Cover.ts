const byId = (id: string) => document.getElementById(id) as HTMLElement;

/** The picture over an article. A page can't read the device's files: those that aren't uploaded yet are shown to it. */
export class Cover {
  address = '';
  private readonly pictures = new Map<string, string>();

  constructor(on: {choose(): void; remove(): void}) {
    byId('choose').addEventListener('click', on.choose);
    byId('remove').addEventListener('click', () => {
      this.show('');
      on.remove();
    });
  }

  /** What a file of the device holds, as a `data:` address. */
  know(path: string, data: string) {
    this.pictures.clear();
    this.pictures.set(path, data);
  }

  show(address: string, percent = 100) {
    this.address = address;
    const shown = this.pictures.get(address) ?? (/^https?:/i.test(address) ? address : '');
    const picture = byId('picture') as HTMLImageElement;
    if (shown) picture.src = shown;
    picture.hidden = !shown;
    byId('remove').hidden = !address;
    const progress = byId('progress');
    progress.hidden = !address || percent >= 100;
    progress.style.setProperty('--done', `${percent}%`);
  }
}
