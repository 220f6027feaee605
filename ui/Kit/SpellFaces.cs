using MorvellanEngine;
using MorvellanLogic;

namespace MorvellanUI.Kit;

public static class SpellFaces
{
    extension(ESpellType type)
    {
        /// the orb of its colour
        public EElement Element => type == ESpellType.None ? EElement.Grey : (EElement)type;
    }

    extension(SpellCard face)
    {
        /// all of a spell but how it stands with it in a fight
        public void Show(SpellCore spell)
        {
            var info = spell.Info;
            face.Element = info.type.Element;
            face.IsReinforced = info.rank > 0;
            face.Tier = (Tier)info.SpellLevel;
            face.Picture.Path = info.texturePath ?? "";
            face.Cost = [.. (info.elements ?? []).Select(static orb => new Cost(orb.type, orb.reinforced))];
            face.Cooldown.Label.Text = info.cooltime > 0 ? $"{info.cooltime}" : "";
            TextParameters.On(face).SetSpell(spell);
            face.Title.Term = info.GetLocalizedNameTerm();
            face.Text.Term = info.GetLocalizedDescTerm();
        }
    }
}
