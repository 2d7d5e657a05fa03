import {pickedPictures} from './pictures';

const byId = (id: string) => document.getElementById(id) as HTMLElement;

export class Cover {
  address = '';

  constructor(on: {choose(): void; remove(): void}) {
    byId('choose').addEventListener('click', on.choose);
    byId('remove').addEventListener('click', () => {
      this.show('');
      on.remove();
    });
  }

  show(address: string, percent = 100) {
    this.address = address;
    const shown = pickedPictures.get(address) ?? (/^https?:/i.test(address) ? address : '');
    const picture = byId('picture') as HTMLImageElement;
    if (shown) picture.src = shown;
    picture.hidden = !shown;
    byId('remove').hidden = !address;
    const progress = byId('progress');
    progress.hidden = !address || percent >= 100;
    progress.style.setProperty('--done', `${percent}%`);
  }
}
