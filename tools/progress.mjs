/** Tells of a long piece of work: nothing until it begins, then a running count on a terminal and one line in a log. */
export function progress(title, out = process.stdout) {
  const counts = out.isTTY && !process.env.CI;
  let begun = false;
  return {
    show(done, total) {
      if (counts) out.write(`\r${title}: ${done} of ${total} `);
      else if (!begun) out.write(`${title} …\n`);
      begun = true;
    },
    end() {
      if (counts && begun) out.write('\n');
      begun = false;
    },
  };
}
