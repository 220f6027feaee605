using static MorvellanLogic.RelicId;
using static MorvellanLogic.SAction;

namespace MorvellanLogic;

/// <summary>Draws, drops, steals and returns orbs.</summary>
public static partial class ActionManager
{
    /// <summary>The buff that stores each kind of stolen orb on the thief.</summary>
    static readonly (EBuff Buff, SElement Orb)[] stolen =
    [
        (EBuff.ElementRed, SElement.red),
        (EBuff.ElementRedReinforced, new(EElement.Red, true)),
        (EBuff.ElementBlue, SElement.blue),
        (EBuff.ElementBlueReinforced, new(EElement.Blue, true)),
        (EBuff.ElementYellow, SElement.yellow),
        (EBuff.ElementYellowReinforced, new(EElement.Yellow, true)),
        (EBuff.ElementPurple, SElement.purple),
        (EBuff.ElementPurpleReinforced, new(EElement.Purple, true)),
        (EBuff.ElementGrey, SElement.grey),
        (EBuff.ElementRainbow, SElement.Rainbow),
    ];

    /// <summary>
    /// Whether the end of a turn drops surplus orbs without asking when the player has no real
    /// choice.
    /// </summary>
    public static bool autoDropOver { get; set; } = true;

    static ValueTask Steal(Character thief, int count, EElement element, EElementCont pile) =>
        OnActionBundle(
            Concatenate([
                .. Book.DelRandomElement(element, count, pile)
                    .Select(orb => SelfBuff(thief, BuffStoring(orb), 1)),
            ])
        );

    static EBuff BuffStoring(SElement orb) =>
        orb.type switch
        {
            EElement.Grey => EBuff.ElementGrey,
            EElement.Rainbow => EBuff.ElementRainbow,
            _ => Array.Find(stolen, row => row.Orb == orb).Buff,
        };

    static ValueTask Return(Character thief, int count, EElement element, EElementCont pile)
    {
        var kept = Array.FindAll(
            stolen,
            row => element == EElement.None || row.Orb.type == element
        );
        var held = new List<EBuff>();
        foreach (var (buff, _) in kept)
            held.AddRange(Enumerable.Repeat(buff, Math.Max(0, thief.GetBuff(buff, -1))));
        Player.Shuffle(held, "셔플: 뺏긴 원소 반환");
        var given = held.Take(count).CountBy(buff => buff).ToDictionary();
        return OnActionBundle(
            Concatenate([
                .. kept.Where(row => given.ContainsKey(row.Buff))
                    .SelectMany<(EBuff Buff, SElement Orb), SAction>(row =>
                        [
                            ElementAdd(
                                thief,
                                row.Orb.type,
                                given[row.Buff],
                                row.Orb.reinforced,
                                pile
                            ),
                            SelfBuff(thief, row.Buff, -given[row.Buff]),
                        ]
                    ),
            ])
        );
    }

    /// <summary>
    /// Draws at once, or raises the draw count for as long as the action's time limit says.
    /// </summary>
    static ValueTask Draw(int value, int[] options)
    {
        switch ((ETimeLimit)options[0])
        {
            case ETimeLimit.NOW:
                return Draw(
                    value,
                    options is [_, var element, ..] ? (EElement)element : EElement.None
                );
            case ETimeLimit.ONCE:
                Book.EnergeDisposable += value;
                break;
            case ETimeLimit.BATTLE:
                Book.EnergeBattle += value;
                break;
            case ETimeLimit.GAME:
                Book.Energe += value;
                break;
        }
        return default;
    }

    /// <summary>
    /// Each drawn orb can bring another one, so that a draw that waits for others would never end.
    /// </summary>
    const int MaxRefills = 100;

    /// <summary>
    /// Draws until count orbs have been counted. Reinforced orbs do not count. If a colour is
    /// given, only orbs of that colour count, and drawing goes on if the last one is reinforced.
    /// </summary>
    public static async ValueTask Draw(int count, EElement type, List<SElement>? drawed = null)
    {
        for (int acquired = 0, refills = 0; acquired < count; )
        {
            var orb = Book.Draw();
            if (orb.type == EElement.None)
            {
                if (refills++ == MaxRefills || !await RefillDrawPile())
                    break;
                int pumped = 0;
                Player.OnCustomRelic(
                    ElementPump,
                    (relic, _) => pumped = relic.Func("RoundCounter"),
                    showEffect: true
                );
                if (pumped > 0)
                    await OnActionBundle(
                        SAction.Draw(ThePlayer, pumped, ETimeLimit.NOW, EElement.None)
                    );
                continue;
            }
            await Screen.Wait(EPause.ElementDrawn);
            drawed?.Add(orb);
            if (type == EElement.None)
                acquired += orb.reinforced ? 0 : 1;
            else if (orb.type == type && ++acquired == count)
            {
                type = EElement.None;
                acquired -= orb.reinforced ? 1 : 0;
            }
            await Raise(new ElementDrawn(orb));
            await ApplyHazmat(orb);
        }
        Book.ShowElements();
    }

    /// <summary>Draws orbs equal to the target ahead of the rest of the pile.</summary>
    public static async ValueTask DrawFirst(int count, SElement target)
    {
        for (int acquired = 0; acquired < count; )
        {
            var orb = Book.Draw(target);
            if (orb.type == EElement.None)
            {
                if (!await RefillDrawPile())
                    break;
                continue;
            }
            await Screen.Wait(EPause.ElementDrawn);
            acquired++;
            await Raise(new ElementDrawn(orb));
            if (orb.reinforced)
            {
                var more = new List<SElement>();
                await Draw(1, EElement.None, more);
                acquired += more.Count(other => other == target);
            }
            await ApplyHazmat(orb, evenForNothing: true);
            MorvellanCoreUtil.Log($"Drawed Count : {acquired}");
        }
        Book.ShowElements();
    }

    /// <summary>
    /// Refills the draw pile from the discard pile. Returns false when nothing is left to draw.
    /// </summary>
    static async ValueTask<bool> RefillDrawPile()
    {
        if (Book.Shuffle().Count == 0)
            return false;
        await Screen.Wait(EPause.ElementDrawn);
        return true;
    }

    /// <summary>Damages the player for a drawn grey orb under the Hazmat option.</summary>
    static async ValueTask ApplyHazmat(SElement orb, bool evenForNothing = false)
    {
        int damage = Player.SumOptions(EOption.Hazmat_Lv1, 2, 10);
        if (orb.type == EElement.Grey && (damage > 0 || evenForNothing))
            await OnActionBundle(SAction.Attack(ThePlayer, damage, 0, ThePlayer));
    }

    static async ValueTask Drop(int count, EElement type, bool byEnemy)
    {
        var dropped = new List<SElement>();
        while (dropped.Count < count && Book.Drop(type, false) is { type: not EElement.None } orb)
            dropped.Add(orb);
        Book.ShowElements();
        await Screen.Wait(EPause.ElementDrawn);
        await Raise(new ElementsDropped(dropped, byEnemy));
    }

    /// <summary>
    /// Drops the orbs that exceed the capacity at the end of the turn. Unless the end is forced,
    /// the player may cancel the choice and resume the turn.
    /// </summary>
    public static async ValueTask DropOver(bool force)
    {
        IReadOnlyDictionary<EElement, int>? kept;
        if (autoDropOver && Book.GetAutoDropOverList(out var fitting))
            kept = fitting;
        else
        {
            int capacity = Book.ElementCapacity;
            var drawn = new Dictionary<EElement, int>();
            for (var colour = EElement.Red; colour <= EElement.Purple; colour++)
                drawn[colour] = Book.GetDrawedElementCount(colour);
            kept = null;
            if (capacity < 1)
                kept = new Dictionary<EElement, int>();
            else if (drawn.Values.Sum() > 0)
            {
                kept = await Screen.ChooseKept(drawn, capacity, force);
                if (kept == null && !force)
                {
                    ThePlayer.IsTurnEnd = false;
                    return;
                }
            }
        }
        List<SElement> dropped = [.. Book.DropExtras(), .. Book.DropOver(kept)];
        await Screen.Wait(EPause.ElementsDropped);
        await Raise(new ElementsDropped(dropped, false));
        if (dropped.Count >= 10)
            PlayerJourney.AchieveScore(EScore.ElementOneTurnDropOver10, 1);
    }
}
