// Runs after npm has installed the packages. Turns their country names into text files of the game,
// and lists the countries that have both a name and a flag.
import fs from "node:fs";

const output = "node_modules/.countries";
const names = (language) =>
  JSON.parse(fs.readFileSync(`node_modules/i18n-iso-countries/langs/${language}.json`)).countries;
const codes = Object.keys(names("en"))
  .map((code) => code.toLowerCase())
  .filter((code) => fs.existsSync(`node_modules/svg-country-flags/png100px/${code}.png`));

for (const language of fs.readdirSync("texts")) {
  const known = names(language);
  const all = Object.values(known).flat();
  const isClear = (text) => !/^[A-Z.]+$/.test(text) && all.indexOf(text) == all.lastIndexOf(text);
  // Of several names, takes the first that fits a list and is neither shared nor an abbreviation.
  const name = (code) => {
    const forms = [known[code.toUpperCase()]].flat();
    return forms.find((text) => text.length <= 22 && isClear(text)) ?? forms[0];
  };
  const texts = Object.fromEntries(codes.map((code) => [`Country/#${code}`, name(code)]));
  fs.mkdirSync(`${output}/texts/${language}`, { recursive: true });
  fs.writeFileSync(`${output}/texts/${language}/countries.json`, JSON.stringify(texts));
}
fs.writeFileSync(`${output}/countries.json`, JSON.stringify(codes));
