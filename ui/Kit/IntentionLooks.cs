namespace MorvellanUI;

/// <summary>The icon and colour of each action type. Type 0 is an unknown intention.</summary>
public static class IntentionLooks
{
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
        /// <summary>
        /// Shows an action on the tag. Damage above or below its unmodified value gets a different
        /// colour.
        /// </summary>
        public void Show(EEnemyActionType type, int? value = null, int original = 0, int repeat = 1)
        {
            var (picture, colour) = looks[type];
            tag.Picture.Path = $"Sticker/{picture}";
            tag.Colour = colour;
            tag.Value.Text = repeat > 1 ? $"{value}×{repeat}" : $"{value}";
            tag.Value.Colour =
                value > original ? IntentionTag.More
                : value < original ? IntentionTag.Less
                : SKColors.White;
        }
    }
}
