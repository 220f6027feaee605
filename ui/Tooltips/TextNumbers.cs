namespace MorvellanUI;

/// <summary>Fills text parameters with the numbers and buff names of a catalogue entry.</summary>
public static class TextNumbers
{
    extension(TextParameters texts)
    {
        /// <summary>
        /// Sets "N0", "N1" ... by index and the other numbers by name, and the names of the buffs
        /// as "B0", "B1" ..., with Korean particles as "B0UL", "B0EG" .... A number followed by a
        /// buff, such as "N0B1", is what arrives when the player gives that many points of it.
        /// </summary>
        void SetNumbers(
            int count,
            Func<int, int> byPlace,
            IEnumerable<string>? names,
            Func<string, int> byName,
            IReadOnlyList<EBuff>? buffs,
            Func<int, string> write,
            Func<int, string> writeNamed
        )
        {
            for (int i = 0; i < count; i++)
                SetNumber($"N{i}", byPlace(i), write);
            foreach (string name in names ?? [])
                SetNumber(name, byName(name), writeNamed);
            for (int i = 0; i < buffs?.Count; i++)
                if (BuffManager.TryGetInfo(buffs[i], out var buff))
                    texts.SetName($"B{i}", buff);

            void SetNumber(string name, int number, Func<int, string> write)
            {
                texts.Set(name, write(number));
                for (int i = 0; i < buffs?.Count; i++)
                    texts.Set($"{name}B{i}", write(SAction.GivenAmount(buffs[i], number)));
            }
        }

        public void SetName(string key, SBuff buff)
        {
            string name = $"{{[T:{buff.GetLocalizedNameTerm()}]}}";
            texts.Set(key, name);
            texts.Set(key + "UL", $"{name}{{[{buff.GetLocalizedULTerm()}]}}");
            texts.Set(key + "EG", $"{name}{{[{buff.GetLocalizedEGTerm()}]}}");
        }

        /// <summary>
        /// Sets all parameters of a buff's text, with the numbers computed for its owner. On the card
        /// of a spell, only the named numbers are highlighted.
        /// </summary>
        public void SetBuff(
            SBuff buff,
            Character? owner,
            bool hidesNegative = false,
            bool isOnSpell = false
        )
        {
            using var preview = Player.Preview();
            var own = buff with { owner = owner };
            texts.SetName("Name", buff);
            texts.SetNumbers(
                own.funcs?.Length ?? 0,
                own.Func,
                own.funcDic?.Keys,
                own.Func,
                own.buffs,
                isOnSpell ? Plain : Write,
                Write
            );

            string Write(int number) => Highlight(hidesNegative && number < 0 ? "X" : $"{number}");
        }

        public void SetRelic(SRelic relic)
        {
            using var preview = Player.Preview();
            texts.Set("Name", $"{{[T:{relic.GetLocalizedNameTerm()}]}}");
            texts.SetNumbers(
                relic.funcs?.Length ?? 0,
                relic.Func,
                relic.funcDic?.Keys,
                relic.Func,
                relic.buffs,
                Write,
                Write
            );

            static string Write(int number) => Highlight($"{number}");
        }

        /// <summary>
        /// Sets all parameters of a spell's text. In a fight, damage includes the current modifiers.
        /// What a spell would do now is said only during a run ("Now"), or only during a fight where it
        /// depends on that ("FightNow").
        /// </summary>
        public void SetSpell(SpellCore spell, Character[]? targets = null, bool forCombat = true)
        {
            // A reward is chosen while the finished fight still holds its shield and its history.
            using var preview = Player.Preview(seesFight: forCombat);
            const string now = "{[Common/#Now]}";
            texts.Set("Now", Player.Instance == null ? "" : now);
            texts.Set("FightNow", forCombat && Combat.Current != null ? now : "");
            if (spell.Info.PassiveBuff is { } passive)
            {
                texts.SetBuff(passive, CharacterPlayer.Instance, isOnSpell: true);
                texts.Set("Summary", "{[SpellSummary/#Passive]}");
                return;
            }
            var cast = new SSpellParams(spell.Info, CharacterPlayer.Instance, spell)
            {
                to = targets ?? (forCombat ? UsualTargets(spell) : []),
            };
            var amounts = new Dictionary<string, string>();
            var steps = new List<SActionStep>();
            if (spell.Info.actionFunc != null)
                ActionManager
                    .Foresee(spell, cast.to)
                    .SetTooltipParameters(amounts, forCombat, 0, steps);
            foreach (var (name, amount) in amounts)
                texts.Set(name, amount);
            texts.SetSummary(steps);
            texts.SetNumbers(
                spell.Info.funcs?.Length ?? 0,
                cast.Func,
                spell.Info.funcDic?.Keys,
                cast.Func,
                spell.Info.buffs,
                Plain,
                Plain
            );
        }

        /// <summary>
        /// Sets "Summary" to a few words on the first step that gives something, or to nothing, with
        /// a second line for the buff that an attack or a shield brings along. An amount of 0 depends
        /// on the fight and is left out.
        /// </summary>
        void SetSummary(List<SActionStep> steps)
        {
            // What follows an action with several outcomes is left to chance. A buff that changes by 0
            // may be the price of the next step, which then says more.
            var shown = steps
                .TakeWhile(static it => it.Action.outcomes == null)
                .Where(static it => it.Least >= 0 && Terms.Has($"SpellSummary/#{it.Action.type}"))
                .OrderBy(static it => it.Action.type == SAction.EType.Buff && it.Most == 0)
                .ToArray();
            var (step, _, most, amount) = shown.FirstOrDefault();
            string term = $"SpellSummary/#{step?.type}";
            if (most == 0 && Terms.Has(term + "_Open"))
                term += "_Open";
            var (buff, _, _, points) = step?.type is SAction.EType.Attack or SAction.EType.Shield
                ? shown.FirstOrDefault(static it =>
                    it.Action.type == SAction.EType.Buff && it.Most > 0
                )
                : default;
            texts.Set(
                "Summary",
                step == null ? ""
                    : buff == null ? $"{{[{term}]}}"
                    : $"{{[{term}]}}\n{{[SpellSummary/#With]}}"
            );
            texts.Set("SummaryAmount", Highlight(amount ?? ""));
            texts.Set("SummaryTimes", step?.repeat > 1 ? Highlight($"×{step.repeat}") : "");
            texts.Set("WithAmount", Highlight(points ?? ""));
            if ((buff ?? step) is { type: SAction.EType.Buff } given)
                texts.SetName("Given", BuffManager.GetInfo((EBuff)given.options[0]));
        }
    }

    /// <summary>
    /// The monsters that the spell may hit. Buffs and relics add to a hit only once its target is
    /// known.
    /// </summary>
    static Character[] UsualTargets(SpellCore spell) =>
        spell.TargetType is ETarget.ENEMY or ETarget.ENEMYCAMP or ETarget.ENEMYRANDOM
            ? Combat.Current?.EnemyCamp.Characters ?? []
            : [];

    static string Plain(int number) => $"<nobr>{number}</nobr>";

    static string Highlight(string number) => $"<nobr><color=#ffee5b>{number}</color></nobr>";

    extension(SSpellInfo spell)
    {
        /// <summary>
        /// The buffs that a spell's card explains. A passive spell's text is that of its buff.
        /// </summary>
        public IEnumerable<EBuff> ExplainedBuffs =>
            (spell.PassiveBuff is { } passive ? passive.buffs : spell.buffs) ?? [];

        /// <summary>The buff that a passive spell applies, or null for other spells.</summary>
        public SBuff? PassiveBuff =>
            spell.trait.HasFlag(ESpellTrait.Buff)
            && spell.buffs is [var buff, ..]
            && BuffManager.TryGetInfo(buff, out var row)
                ? row
                : null;
    }
}
