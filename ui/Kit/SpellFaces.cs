namespace MorvellanUI;

public static class SpellFaces
{
    extension(ESpellType type)
    {
        /// <summary>The element of this spell colour.</summary>
        public EElement Element => type == ESpellType.None ? EElement.Grey : (EElement)type;
    }

    extension(SSpellInfo spell)
    {
        /// <summary>
        /// The spell's picture. Snack spells use the snack's picture and passive spells their
        /// buff's.
        /// </summary>
        public string PicturePath =>
            spell.SnackId != ESnack.None ? $"Snack/{spell.SnackId}"
            : spell.PassiveBuff is { } buff ? $"Buff/{buff.self}"
            : spell.texturePath ?? "";
    }

    extension(SpellCard face)
    {
        /// <summary>Shows everything about a spell except its state in a fight.</summary>
        public void Show(SpellCore spell)
        {
            var info = spell.Info;
            face.Element = info.type.Element;
            face.IsReinforced = info.rank > 0;
            face.Tier = (CardTier)info.SpellLevel;
            face.Picture.Path = info.PicturePath;
            face.Cost =
            [
                .. (info.elements ?? []).Select(static orb => new CostOrb(
                    orb.type,
                    orb.reinforced
                )),
            ];
            face.IsFree = face.Cost is [] && info.SnackId == ESnack.None;
            face.Cooldown.Show(info);
            TextParameters.On(face).SetSpell(spell);
            face.Title.Term = info.GetLocalizedNameTerm();
            face.Text.Term =
                face.Form == CardForm.Full ? info.GetLocalizedDescTerm() : "SpellSummary/#Line";
        }
    }

    extension(CardRibbon ribbon)
    {
        /// <summary>
        /// Shows the cooldown, or "Sustain" or "Exhaust" for a spell that is cast only once.
        /// </summary>
        public void Show(SSpellInfo spell)
        {
            bool isOnce = spell.cooltime < 0;
            ribbon.Icon.Path = isOnce ? "" : "Icon/hourglass";
            ribbon.Label.TextSize = isOnce ? 28 : 36;
            if (isOnce)
                ribbon.Label.Term =
                    spell.type == ESpellType.Passive ? "Common/#Sustain" : "Common/#Exhaust";
            else
                ribbon.Label.Text = spell.SnackId == ESnack.None ? $"{spell.cooltime}" : "";
        }
    }
}
