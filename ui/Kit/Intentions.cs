/*
 * Puts an enemy's planned action on an IntentionTag: Show finds the picture and colour by action
 * type, then writes the value as text.
 */
using MorvellanLogic;
using SkiaSharp;

namespace MorvellanUI.Kit;

/// How each kind of intention is shown; none is one that nobody knows.
public static class Intentions
{
    /// <summary>
    /// Each type passed to Show needs an entry here, or the lookup throws a KeyNotFoundException
    /// before the tag has changed.
    /// </summary>
    static readonly Dictionary<EEnemyActionType, (string Picture, SKColor Colour)> looks = new()
    {
        [0] = ("uncertainty", IntentionTag.Unknown),
        [EEnemyActionType.Attack] = ("broadsword", IntentionTag.Attack),
        [EEnemyActionType.Shield] = ("shield", IntentionTag.Shield),
        [EEnemyActionType.Buff] = ("upgrade", IntentionTag.Buff),
        [EEnemyActionType.StrongBuff] = ("armor-upgrade", IntentionTag.Buff),
        [EEnemyActionType.Debuff] = ("cursed-star", IntentionTag.Debuff),
        [EEnemyActionType.StrongDebuff] = ("death-star", IntentionTag.Debuff),
        [EEnemyActionType.Summon] = ("magic-portal", IntentionTag.Buff),
        [EEnemyActionType.GreyElement] = ("dust-cloud", IntentionTag.Debuff),
        [EEnemyActionType.SpellDeny] = ("ink-swirl", IntentionTag.Debuff),
        [EEnemyActionType.DropAll] = ("broom", IntentionTag.Debuff),
        [EEnemyActionType.Steal] = ("robber-hand", IntentionTag.Debuff),
    };

    extension(IntentionTag tag)
    {
        public void Show(EEnemyActionType type, int value = 0, int repeat = 1)
        {
            var (picture, colour) = looks[type];
            tag.Picture.Path = $"Sticker/{picture}";
            tag.Colour = colour;
            // Zero or less leaves the text empty, whatever the repeat. A value of 5 gives 5 with a
            // repeat of 1, and 5×3 with a repeat of 3.
            tag.Value.Text =
                value <= 0 ? ""
                : repeat > 1 ? $"{value}×{repeat}"
                : $"{value}";
        }
    }
}
