namespace MorvellanUI;

/// <summary>The icon and colour of each action type. Type 0 is an unknown intention.</summary>
public static class IntentionLooks
{
    static readonly Dictionary<EEnemyActionType, (string Picture, SKColor Colour)> looks = new()
    {
        [0] = ("uncertainty", EnemyIntention.Unknown),
        [EEnemyActionType.Attack] = ("broadsword", EnemyIntention.Attack),
        [EEnemyActionType.Shield] = ("shield", EnemyIntention.Shield),
        [EEnemyActionType.Buff] = ("upgrade", EnemyIntention.Buff),
        [EEnemyActionType.StrongBuff] = ("armor-upgrade", EnemyIntention.Buff),
        [EEnemyActionType.Debuff] = ("cursed-star", EnemyIntention.Debuff),
        [EEnemyActionType.StrongDebuff] = ("death-star", EnemyIntention.Debuff),
        [EEnemyActionType.Summon] = ("magic-portal", EnemyIntention.Buff),
        [EEnemyActionType.GreyElement] = ("dust-cloud", EnemyIntention.Debuff),
        [EEnemyActionType.SpellDeny] = ("ink-swirl", EnemyIntention.Debuff),
        [EEnemyActionType.DropAll] = ("broom", EnemyIntention.Debuff),
        [EEnemyActionType.Steal] = ("robber-hand", EnemyIntention.Debuff),
    };

    extension(EnemyIntention tag)
    {
        /// <summary>
        /// Shows an action on the tag. Damage above or below its unmodified value gets a different
        /// colour. An arrow stands for piercing hits, with their number if others follow them.
        /// </summary>
        public void Show(
            EEnemyActionType type,
            int? value = null,
            int original = 0,
            int repeat = 1,
            int piercing = 0
        )
        {
            var (picture, colour) = looks[type];
            tag.Picture.Path = $"Sticker/{picture}";
            tag.Colour = colour;
            tag.Value.Text =
                (repeat > 1 ? $"{value}x{repeat}" : $"{value}")
                + (piercing > 0 ? " <sprite name=pierce>" : "")
                + (piercing > 0 && piercing < repeat ? $"{piercing}" : "");
            tag.Value.Colour =
                value > original ? EnemyIntention.More
                : value < original ? EnemyIntention.Less
                : SKColors.White;
        }
    }
}
