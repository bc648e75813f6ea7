/** The browser's file chooser. */

function blobtoDataURL(file: Blob, done: (address: string) => void) {
  const reader = new FileReader();
  reader.addEventListener('load', () => done(String(reader.result)));
  reader.readAsDataURL(file);
}

/** Gives the hidden input, which stays in the page until a file is chosen: some browsers answer no detached one. */
export function chooseFile(accept: string, done: (address: string) => void) {
  const input = Object.assign(document.createElement('input'), { type: 'file', accept, hidden: true });
  input.addEventListener('change', () => {
    const file = input.files?.[0];
    input.remove();
    if (file) blobtoDataURL(file, done);
  });
  document.body.append(input);
  input.click();
  return input;
}
