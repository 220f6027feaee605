/*
 * Finds the spells that an action works on and carries out the change in the book. An action
 * passes through twice: OnPreSpellAction settles the choices of a cast's whole tree in advance and
 * stores each result in extras with the type SPECIFIC, and ChangeSpells later calls the same
 * Select, which then returns those extras without asking again. An action that arrives in
 * ChangeSpells unsettled is chosen there. Three entries of options steer the selection: the packed
 * counts, the way of choosing and the filter.
 */
using static MorvellanLogic.SAction;

namespace MorvellanLogic;

/// <summary>Selects spells and applies actions to the selection.</summary>
public static partial class ActionManager
{
    /// <summary>The term of the prompt and the selectable cards for a kind of action.</summary>
    static (string Term, IEnumerable<SpellCore> Cards) Choice(EType kind)
    {
        // The card lists are lazy queries that read the book when Select enumerates them. SpellNew
        // has no cards because its candidates are names from NonOwned. A negative Cooltime keeps a
        // card out of Cooling, Heating and Destroy and is what Revive looks for; Heating also
        // accepts a ready card at 0.
        var (name, cards) = kind switch
        {
            EType.SpellNew => ("New", []),
            EType.SpellCooling => ("Cooling", Book.Spells.Where(card => card.Cooltime > 0)),
            EType.SpellHeating => ("Heating", Book.Spells.Where(card => card.Cooltime >= 0)),
            EType.SpellRevive => ("Revive", Book.Spells.Where(card => card.Cooltime < 0)),
            EType.SpellReinforce => (
                "Reinforce",
                Book.Spells.Where(card => card.Info.reinforcedName != SSpellInfo.NoName)
            ),
            EType.SpellDeny => (
                "Blind",
                Book.Allowed.Where(card => !card.Info.trait.HasFlag(ESpellTrait.Unblindable))
            ),
            EType.SpellAllow => ("Allow", Book.Denied),
            EType.SpellDestroy => ("Destroy", Book.Spells.Where(card => card.Cooltime >= 0)),
            EType.SpellClone => (
                "Clone",
                Book.Spells.Where(card => IsAvailable(card, freeCooling: true, freeLimits: true))
            ),
            EType.SpellUse => (
                "ActivatePassiveSpells",
                Book.Spells.Where(card => IsAvailable(card, freeCost: true))
            ),
            _ => throw new ArgumentOutOfRangeException(nameof(kind), kind, "chooses no spells"),
        };
        return ($"PopupSelectSpell/#UI_SelectSpell_{name}", cards);
    }

    static bool IsAvailable(
        SpellCore card,
        bool freeCost = false,
        bool freeCooling = false,
        bool freeLimits = false
    ) => Book.IsAvailable(card, freeCost, freeCooling, freeLimits) == ESpellState.Available;

    /// <summary>
    /// Relies on the order of EType: the kinds that choose spells must stay together from SpellNew
    /// to SpellUse. A new kind in this range also needs an arm in Choice, which throws otherwise.
    /// </summary>
    static bool IsChoice(SAction action) => action.type is >= EType.SpellNew and <= EType.SpellUse;

    /// <summary>
    /// Resolves every choice in a cast's action tree before anything is paid. A choice that is
    /// cancelled or has no candidates turns the whole tree into None.
    /// </summary>
    static async ValueTask<SAction> OnPreSpellAction(SAction action)
    {
        if (IsChoice(action))
            action = await ResolveChoice(action);
        if (action.children == null)
            return action;
        // Children are settled one after another, so prompts follow the order of the tree. The
        // results go into a new array, which leaves the given action's own children as they were.
        var children = new SAction[action.children.Length];
        for (int i = 0; i < children.Length; i++)
            children[i] = await OnPreSpellAction(action.children[i]);
        return Array.Exists(children, child => child.IsNone())
            ? None()
            : action with
            {
                children = children,
            };
    }

    static async ValueTask<SAction> ResolveChoice(SAction action)
    {
        // An empty result has three outcomes. If there were candidates and none was chosen, the
        // cast is called off, even with CanbeZero. If there were none, CanbeZero lets the action
        // go on with empty extras, and without that flag the player is shown a refusal and the
        // cast is called off.
        var (chosen, hadCandidates) = await Select(action);
        if (
            chosen.Count == 0
            && (hadCandidates || !Filter(action).HasFlag(ESpellSelectFilter.CanbeZero))
        )
        {
            if (!hadCandidates)
                await Screen.Refuse();
            return None();
        }
        // SPECIFIC makes the later Select take extras as they are. The filter is reset to 0
        // because it has done its work: with Reinforced still set, NonOwned would map the names to
        // their reinforced form a second time.
        return new(action.type)
        {
            value = action.value,
            options = [action.options[0], (int)ESpellSelectType.SPECIFIC, 0],
            extras = chosen,
            from = action.from,
            to = action.to,
            caster = action.caster,
            repeat = action.repeat,
            effectId = action.effectId,
            randomTarget = action.randomTarget,
        };
    }

    static ESpellSelectFilter Filter(SAction action) => (ESpellSelectFilter)action.options[2];

    /// <summary>Selects the action's cards, or spell names if the action adds new spells.</summary>
    static async ValueTask<(IReadOnlyList<object> Chosen, bool HadCandidates)> Select(
        SAction action
    )
    {
        var (term, cards) = Choice(action.type);
        if (action.type == EType.SpellNew)
        {
            string[] names = [.. NonOwned(action)];
            return (await Select(action, names, Screen.ChooseSpells, term), names.Length > 0);
        }
        // The cards in extras have two meanings. For SPECIFIC they are the selection itself, and
        // the conditions in Choice are not checked again; otherwise they are the cards to leave
        // out. Except also removes duplicates, while a SPECIFIC list keeps them.
        var named = action.extras?.OfType<SpellCore>() ?? [];
        SpellCore[] owned =
        [
            .. (IsSpecific(action) ? named : cards.Except(named)).Where(card =>
                SpellManager.PassFilter(card.Id, Filter(action))
            ),
        ];
        // The second value lets the caller tell a declined choice from one that had nothing to
        // offer.
        return (await Select(action, owned, Screen.ChooseCards, term), owned.Length > 0);
    }

    static bool IsSpecific(SAction action) =>
        (ESpellSelectType)action.options[1] == ESpellSelectType.SPECIFIC;

    static async ValueTask<IReadOnlyList<T>> Select<T>(
        SAction action,
        T[] candidates,
        Func<string, IReadOnlyList<T>, int, int, ValueTask<IReadOnlyList<T>>> choose,
        string term
    )
    {
        // SPECIFIC takes all the candidates and ignores the counts. Without candidates no prompt
        // opens.
        if (candidates.Length == 0 || IsSpecific(action))
            return candidates;
        // The low CountBits bits hold the minimum and the bits above them the maximum. (3 <<
        // CountBits) | 1 means one to three, while a plain 2 has no upper part, so the maximum is
        // raised to 2 and exactly two are asked for.
        int count = action.options[0],
            min = count & ((1 << CountBits) - 1),
            max = Math.Max(min, count >> CountBits);
        if ((ESpellSelectType)action.options[1] == ESpellSelectType.SELECT)
            return await choose(term, candidates, min, max);
        // Any other way of choosing is random and aims for the maximum; the minimum plays no part.
        string comment = action.type == EType.SpellNew ? "SelectNonOwned" : "SelectOwned";
        return [.. Player.RandomSample(candidates, max, comment)];
    }

    /// <summary>
    /// The spells that an action may add. A passive spell is excluded in both its forms if it is in
    /// the book or was cast in this fight.
    /// </summary>
    static IEnumerable<string> NonOwned(SAction action)
    {
        var filter = Filter(action);
        IEnumerable<string> names;
        if (IsSpecific(action))
            names = action.extras?.OfType<string>() ?? [];
        else
        {
            // Names are compared by their base form, so owning either form of a passive spell
            // rules out both. Names given by a SPECIFIC action skip this check.
            var owned = Book
                .Spells.Where(card => card.Info.type == ESpellType.Passive)
                .Select(card => card.Id)
                .Concat(CombatData.GetUsedSpells(ESpellType.Passive))
                .Select(SSpellInfo.BaseOf)
                .ToHashSet();
            names = PoolManager
                .CreatableSpells.Distinct()
                .Where(name => !owned.Contains(SSpellInfo.BaseOf(name)));
        }
        // The filter tests the listed name, and only then is it exchanged for the reinforced one.
        foreach (string name in names)
            if (SpellManager.PassFilter(name, filter))
                yield return filter.HasFlag(ESpellSelectFilter.Reinforced)
                    ? SpellManager.GetInfo(name).reinforcedName
                    : name;
    }

    static async ValueTask ChangeSpells(SAction action, int value)
    {
        var (chosen, _) = await Select(action);
        if (chosen.Count == 0)
            return;
        // Only SpellNew yields names, so the list's element type is enough to tell new spells from
        // cards.
        if (chosen is IReadOnlyList<string> names)
        {
            Book.AddSpells(names, EElementCont.Used);
            return;
        }
        var cards = (IReadOnlyList<SpellCore>)chosen;
        // These kinds need the whole list or handle their own refresh and events, so they return
        // early. The kinds in the loop below change one card at a time and share the single
        // refresh at the end.
        switch (action.type)
        {
            case EType.SpellCooling:
                await Cool(action, cards, value);
                return;
            case EType.SpellDestroy:
                await Destroy(action, cards);
                return;
            case EType.SpellClone:
                await Clone(action, cards);
                return;
            case EType.SpellUse:
                foreach (var card in cards)
                    await OnSpellAction(card, freeCost: true, byUser: true);
                return;
        }
        foreach (var card in cards)
            switch (action.type)
            {
                case EType.SpellHeating:
                    // Heating is cooling with the sign turned: a value of 2 is passed as -2.
                    Book.Cooltime(card, -value, false);
                    break;
                case EType.SpellRevive:
                    Book.ReviveSpell(card, false);
                    break;
                case EType.SpellReinforce:
                    Book.ReinforceSpell(card, false);
                    break;
                // The guard rolls anew for each card. A protected card matches no case and is left
                // alone, while the others can still be denied.
                case EType.SpellDeny when !await IsProtectedByEyePatch():
                    Book.DenySpell(card, false);
                    break;
                case EType.SpellAllow:
                    Book.AllowSpell(card, false);
                    break;
            }
        Book.RefreshSpells();
    }

    static async ValueTask Cool(SAction action, IReadOnlyList<SpellCore> cards, int value)
    {
        var cooled = new Dictionary<SpellCore, int>();
        foreach (var card in cards)
        {
            int before = card.Cooltime;
            Book.Cooltime(card, value, false);
            // Counts the turns really taken off, not those asked for: a card at 2 that ends at 0
            // adds 2 even if value is 3. A card listed twice gets the sum of both steps.
            cooled[card] = cooled.GetValueOrDefault(card) + Math.Max(0, before - card.Cooltime);
        }
        Book.RefreshSpells();
        await Raise(new Cooled(action, cooled));
    }

    static async ValueTask Destroy(SAction action, IReadOnlyList<SpellCore> cards)
    {
        // Keeps the cards for which DestroySpell returned true. If there are none, neither the
        // refresh nor the event happens.
        SpellCore[] destroyed = [.. cards.Where(card => Book.DestroySpell(card, false))];
        if (destroyed.Length == 0)
            return;
        Book.RefreshSpells();
        await Raise(new CardsDestroyed(action, destroyed));
    }

    /// <summary>
    /// Casts the cards on behalf of the action's caster. The caster takes on each card's cooldown,
    /// or is destroyed if the card is single-use.
    /// </summary>
    static async ValueTask Clone(SAction action, IReadOnlyList<SpellCore> cards)
    {
        if (action.GetSpellCaster() is not { } caster)
            return;
        Book.RefreshSpells();
        foreach (var card in cards)
        {
            // Read before the cast, so that a change to the card during it does not affect the
            // price. A cooldown of 3 heats the caster by 3, and a negative one marks a single-use
            // card. With several cards the caster pays for each in turn.
            int cooltime = card.Info.cooltime;
            // The waivers are the same as for SpellClone in Choice, so cost still counts in both
            // places.
            await OnSpellAction(card, freeCooling: true, freeLimits: true);
            await OnActionBundle(
                cooltime >= 0
                    ? Heating(action.from, ESpellSelectType.SPECIFIC, 0, cooltime, 1, caster)
                    : SpellDestroy(action.from, ESpellSelectType.SPECIFIC, 0, 1, caster)
            );
        }
    }

    /// <summary>Rolls whether the EyePatch buff keeps a card from being denied.</summary>
    static async ValueTask<bool> IsProtectedByEyePatch()
    {
        // Stays NONE unless a roll succeeds. The callback stores the kind that won, so that the
        // effect below can show that very buff.
        var buff = EBuff.NONE;
        ThePlayer.OnCustomBuff(
            EBuff.EyePatch,
            EBuff.EyePatchPlus,
            (row, holder, _) =>
            {
                // Func(0) is a percentage: 30 protects when the roll is below 0.3.
                if (Player.Random("안대") < row.Func(0) / 100f)
                    buff = row.self;
            }
        );
        if (ThePlayer.GetBuffGO(buff) is not { } patch)
            return false;
        await Screen.PlayEffect("Activated", ThePlayer, [patch], new());
        return true;
    }
}
