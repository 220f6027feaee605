using Kind = MorvellanUI.EPlayerResource;

namespace MorvellanUI;

/// <summary>Something that the account has gained, as a notice lists it.</summary>
public sealed record AccountGain(
    string Picture,
    string NameTerm,
    string? UseTerm,
    long Amount,
    char? Sign = 'x'
)
{
    public string Line => $"{Terms.Translate(NameTerm)} {Sign}{Amount:N0}";

    public static AccountGain Of(Goods goods)
    {
        var look = RewardLook.Of(goods);
        return new(look.Picture, look.NameTerm, PopupNoticeGet.UseOf(goods.Id), goods.Amount);
    }
}

/// <summary>Announces a gain or a loss. Each setter replaces the previous content.</summary>
[Popup("NoticeGet")]
[Popup("NoticeLose", true)]
public sealed class PopupNoticeGet : NoticeBase
{
    const string Titles = "PopupNotice/#Notice_Get";

    readonly PaperButton okButton;
    readonly NoticePage page = new() { TitleTerm = "PopupNotice/#Notice_Title" };
    readonly Label reason = NoticePage.Text(28, "PopupNotice/#Notice_Reason");
    readonly LightRays rays = new() { Anchor = Vec2.Half, Size = (1500, 1500) };
    readonly Column content = new()
    {
        Fit = Fit.Both,
        Align = (.5f, 0),
        Spacing = (0, 20),
    };

    Label? orbs;
    string cause = "";
    bool effectPlayed;

    public PopupNoticeGet(bool isLoss = false)
    {
        (HidesOnClick, reason.Colour, reason.Active) = (true, Colours.TextQuiet, false);
        rays.Active = !isLoss;
        page.Body.Add(content);
        page.Body.Add(reason);
        okButton = page.AddButton(isLoss ? "Common/#Close" : "Common/#Take", () => Hide(), !isLoss);
    }

    public EPlayerResource type { get; private set; } = Kind.Empty;

    /// <summary>
    /// What the account has gained. Notices that name their gains are shown as one.
    /// </summary>
    public AccountGain[] Gained { get; set; } = [];

    protected override Node Page => page;

    protected override AudioClip? Sound => rays.Active ? Sounds.Gain : base.Sound;

    protected override Node[] Nodes => [Overlay, rays, page];

    TextParameters Texts => TextParameters.On(page);

    /// <summary>
    /// Closes the notice without a click, but even in a fast game not before it can be read. It
    /// needs no button then, and stands higher, so that it leaves the gifts below free.
    /// </summary>
    public void CloseByItself()
    {
        page.Anchor = rays.Anchor = (.5f, .28f);
        float lines = reason.Active ? 1.25f : 1;
        HidesAfter = lines * MathF.Max(1.8f, 1.2f * Speed);
        okButton.Active = false;
    }

    /// <summary>
    /// A brief notice does not hold up who goes on: a click beside its paper also reaches what stands
    /// there.
    /// </summary>
    public override bool PassesClicks => HidesAfter > 0;

    public override void OnPointerClick(PointerEvent touch)
    {
        if (IsShown && PassesClicks && !page.IsNear(touch.Position))
            ViewManager.Instance?.ClickBelow(this, touch.Position).Forget();
        base.OnPointerClick(touch);
    }

    public void SetTitle(
        string term,
        string? reason = null,
        params (string name, string value)[]? parameters
    )
    {
        Texts.Set("TITLE", $"{{[{term}]}}");
        Texts.Set("REASON", $"{{[PopupNotice/#Notice_Reason_{reason}]}}");
        this.reason.Active = !string.IsNullOrEmpty(reason);
        cause = $"{reason} {string.Join(' ', parameters ?? [])}";
        SetParameters(parameters);
    }

    public void SetTitle(string term, SRewardReason reason) =>
        SetTitle(term, reason.reason, reason.parameters);

    public void SetSpell(string id)
    {
        var card = Card(id);
        Show(Kind.Spell, "Spell_Title", card);
        // Some numbers count the orbs of the whole book, which the new spell has yet to join.
        Watch(typeof(Player), nameof(Player.OnSpellChanged), () => card.UpdateTooltip());
    }

    /// <summary>Names the spells, equal ones once.</summary>
    public void SetSpells(IEnumerable<string> ids)
    {
        var names =
            from kind in ids.CountBy(static id => SpellManager.GetInfo(id).Title)
            select kind.Value > 1 ? $"{kind.Key} x{kind.Value}" : kind.Key;
        var list = NoticePage.Text();
        list.Text = string.Join(", ", names);
        Show(Kind.Spell, "Spell_Title", list);
    }

    public void SetSpellReinforce(string id)
    {
        Show(Kind.Spell, "Spell_Title", Card(id));
        SetTitle("PopupNotice/#Noitce_GetReinforced_Title");
    }

    public void SetRelic(string relic) =>
        Show(
            Kind.Relic,
            "Relic_Title",
            NoticePage.Picture($"Relic/{relic}"),
            // The number of a lost relic is gone with it.
            NoticePage.Box(box => box.SetRelic(relic, hideIconValue: !rays.Active))
        );

    public void SetPet(string petId)
    {
        SetRelic("pet" + petId);
        content.Add(NoticePage.Text(term: Titles + "Pet_Message"));
        SetTitle(Titles + "Pet_Title");
    }

    public void SetGold(int gold) => ShowAmount(Kind.Gold, "Gold", "gold", gold);

    public void SetElement(SElement info)
    {
        orbs = Amount("");
        Orbs = 1;
        Show(
            Kind.Element,
            "EtherElement_Title",
            new Node
            {
                Size = (200, 190),
                Children =
                [
                    new Orb
                    {
                        At = (100, 95),
                        Size = (160, 160),
                        Element = info.type,
                        IsReinforced = info.reinforced,
                        Glow = 1,
                    },
                ],
            },
            orbs,
            NoticePage.Text(
                term: rays.Active
                    ? Titles + "EtherElement_Message"
                    : "PopupNotice/#Notice_LoseEther_Message"
            )
        );
    }

    /// <summary>Whether both notices announce an orb each, for the same reason.</summary>
    public bool RepeatsOrb(PopupNoticeGet other) =>
        (type, Name, cause) == (Kind.Element, other.Name, other.cause);

    /// <summary>How many orbs the notice announces.</summary>
    public int Orbs
    {
        get;
        set => orbs!.Text = $"{(rays.Active ? "+" : "-")}{field = value}";
    }

    /// <summary>An amount of 0 says that the health was already full.</summary>
    public void SetHealth(int health)
    {
        if (health == 0)
        {
            Show(
                Kind.Health,
                "HealthFull_Title",
                NoticePage.Picture("Goods/hp"),
                NoticePage.Text(term: Titles + "HealthFull_Message")
            );
            okButton.Term = "Common/#Close";
        }
        else
            ShowAmount(Kind.Health, "Health", "hp", health, isSigned: true);
    }

    public void SetHealthMax(int maxHealth) =>
        ShowAmount(Kind.MaxHealth, "HealthMax", "maxhp", maxHealth, isSigned: true);

    public void SetStat(bool isPower, int value)
    {
        var (stat, sprite, buff) = isPower
            ? ("Power", "ATK", EBuff.MagicPower)
            : ("Resist", "DEF", EBuff.MagicResist);
        Show(
            Kind.Stat,
            stat + "_Title",
            NoticePage.Picture("Goods/" + sprite),
            Amount($"<sprite name={sprite}> +{value}"),
            NoticePage.Text(term: $"{Titles}{stat}_Message"),
            NoticePage.Box(box => box.SetBuff(buff, null, value, hideIconValue: true))
        );
    }

    public void SetKey(int key) => ShowAmount(Kind.Key, "Key", "key", key);

    public void SetEthericKey(int key) => SetKey(key);

    public void SetStone(int stone) => ShowAmount(Kind.Stone, "Stone", "stone", stone);

    public void SetExpBoosterTicket(int count)
    {
        SetTitle("PopupNotice/#Notice_ExpBoosterTicketTitle");
        SetResourceNotice(
            "PopupNotice/#Notice_ExpBoosterTicketMessage",
            Kind.ExpBooster,
            ("Count", $"{count:N0}")
        );
    }

    public void SetRunePiece(int count) =>
        ShowAmount(Kind.RunePiece, "RunePieces", "runePiece", count);

    public void SetRuneFusionToken(int token) =>
        ShowAmount(Kind.RuneFusionToken, "RuneFusionToken", "runeFusionToken", token);

    /// <summary>The level runs from 0 to 4.</summary>
    public void SetRuneTicket(int level, int count)
    {
        Show(
            Kind.RuneTicket,
            "RuneTicket_Title",
            NoticePage.Picture($"Goods/runeTicket{level + 1}"),
            NoticePage.Grade(level),
            Amount($"x{count:N0}"),
            NoticePage.Text(term: Titles + "RuneTicket_Message")
        );
        Texts.Set("RUNE_RANK", $"{level}");
    }

    public void SetRune(string? runeId, int runeRank) =>
        Show(Kind.Rune, "Rune_Title", NoticePage.Box(box => box.SetRune(runeId, runeRank)));

    public void SetSnack(int snackId, int snackGrade) =>
        Show(
            Kind.Snack,
            "Snack_Title",
            NoticePage.Box(box => box.SetSnack((ESnack)snackId, snackGrade))
        );

    public void SetLevel(int level)
    {
        Show(
            Kind.Level,
            "Level_Title",
            NoticePage.Picture("Goods/level"),
            Amount($"{level}"),
            NoticePage.Text(term: UseOf("level")!)
        );
        Gained = [new("Goods/level", "Goods/level", UseOf("level"), level, Sign: null)];
    }

    public void SetDaily()
    {
        Show(
            Kind.Daily,
            "DailyReward_Title",
            NoticePage.Picture("Goods/daily"),
            NoticePage.Text(term: "ViewLobby/#LobbyNotice_DailyWaits")
        );
        okButton.Term = "Common/#Close";
    }

    /// <summary>Shows the boss ashes of a run; the list holds one count per act.</summary>
    public void SetBossAshes(int difficulty, IReadOnlyList<int>? fromBossList)
    {
        Show(
            Kind.BossAshes,
            "BossAsh_RealTitle",
            NoticePage.Picture("Goods/bossAsh"),
            Amount($"x{fromBossList?.Sum() ?? 0:N0}"),
            Level(difficulty)
        );
        foreach (var (act, count) in (fromBossList ?? []).Index())
        {
            var line = content.Add(NoticePage.Text(term: Titles + "BossAsh_Title"));
            line.Set("ACT", $"{act + 1}");
            line.Set("COUNT", $"x{count:N0}");
        }
        Gained = [AccountGain.Of(new(Goods.BossAsh, fromBossList?.Sum() ?? 0))];
    }

    public void SetBossAshesDailyReward(int count) =>
        Show(
            Kind.BossAshes,
            "BossAsh_RealTitle",
            NoticePage.Picture("Goods/bossAsh"),
            Amount($"x{count:N0}"),
            NoticePage.Text(term: Titles + "BossAsh_Message")
        );

    /// <summary>Levels from 6 up are shown as gateway levels.</summary>
    public void SetNewDifficulty(int level, int gatewayLevel)
    {
        string message = level < 6 ? "NewDifficulty" : "NewGateway";
        Show(
            Kind.NewDifficulty,
            "",
            new DifficultyEmblem(220) { Difficulty = level },
            Level(level),
            NoticePage.Text(term: $"PopupNotice/#Notice_{message}_Msg")
        );
        SetTitle("PopupNotice/#Notice_NewDifficulty_Title");
        Texts.Set("N", $"{gatewayLevel}");
        Texts.Set("NOTE", $"{{[ViewLobby/#Difficulty_Note{level}]}}");
    }

    public void SetEmpty()
    {
        Show(Kind.Empty, "Nothing_Title", NoticePage.Picture("Goods/nothing"));
        okButton.Term = "Common/#Close";
    }

    public void SetLuck(bool isLucky)
    {
        string outcome = isLucky ? "Lucky" : "Unlucky";
        var die = NoticePage.Picture("Choice/Chance");
        die.Lit = isLucky;
        Show(
            Kind.Notice,
            outcome + "_Title",
            die,
            NoticePage.Text(term: $"{Titles}{outcome}_Message")
        );
        CloseByItself();
    }

    /// <summary>Says something that brings the player nothing to take.</summary>
    public void SetNotice(string message)
    {
        ShowMessage(message, null);
        okButton.Term = "Common/#Close";
    }

    public void SetResourceNotice(
        string message,
        EPlayerResource resourceType,
        params (string name, string value)[]? parameters
    )
    {
        ShowMessage(message, parameters);
        if (Textures.Find($"Goods/{resourceType}") is { } texture)
            AddPicture(texture.Path);
    }

    /// <summary>Puts a picture above the content that has been set.</summary>
    public void AddPicture(string path) => content.Add(NoticePage.Picture(path), 0);

    /// <summary>
    /// Shows goods that have no setter of their own. The icon id selects both picture and title.
    /// </summary>
    public void SetContent(
        string iconId,
        string amount = "",
        bool showIconAndAmount = true,
        string commentTerm = "",
        string overrideCommentText = ""
    )
    {
        Show(Kind.Dummy, "");
        SetTitle($"Goods/{iconId}");
        if (showIconAndAmount)
        {
            content.Add(NoticePage.Picture($"Goods/{iconId}"));
            content.Add(Amount($"<sprite name={iconId}>  {(amount == "" ? "" : " " + amount)}"));
        }
        var comment = content.Add(
            NoticePage.Text(
                term: commentTerm != "" ? commentTerm : UseOf(iconId) ?? "Common/획득하였습니다."
            )
        );
        if (overrideCommentText != "")
            comment.Text = overrideCommentText;
    }

    /// <summary>Shows gains of several kinds, each with its use.</summary>
    public void SetSeveral(IEnumerable<AccountGain> gains)
    {
        Gained = [.. gains];
        Show(
            Kind.Dummy,
            "Several_Title",
            [
                .. from gain in Gained
                group gain.Amount by gain with
                {
                    Amount = 0,
                } into kind
                select new GainRow(kind.Key with { Amount = kind.Sum() }),
            ]
        );
    }

    protected override void OnShown()
    {
        base.OnShown();
        if (type == Kind.Element && rays.Active)
            TutorialGuide.ShowOnce(
                "etherTutorial",
                "Tutorial/#Ether",
                content,
                isFocusPressable: false
            );
        if (effectPlayed || !rays.Active || content.Children is not [Picture picture, ..])
            return;
        effectPlayed = true;
        bool isCurrency = type is Kind.Key or Kind.Stone or Kind.RunePiece or Kind.BossAshes;
        if (isCurrency && ViewManager.Instance?.IsViewEnabled(nameof(MainView)) != true)
            SoundPlayer.Instance?.PlaySFX(Sounds.KeysJingle);
        TopView.AcquireEffect(type, picture);
    }

    void Show(EPlayerResource kind, string title, params Node[] shown)
    {
        type = kind;
        content.Clear();
        foreach (var node in shown)
            content.Add(node);
        if (title != "")
            SetTitle(Titles + title);
    }

    void ShowMessage(string message, (string name, string value)[]? parameters)
    {
        Show(Kind.Notice, "", NoticePage.Text(term: message));
        SetParameters(parameters);
    }

    void ShowAmount(
        EPlayerResource kind,
        string title,
        string sprite,
        int amount,
        bool isSigned = false
    ) =>
        Show(
            kind,
            title + "_Title",
            [
                NoticePage.Picture("Goods/" + sprite),
                Amount($"<sprite name={sprite}>  {(isSigned && amount > 0 ? "+" : "")}{amount:N0}"),
                .. UseOf(sprite) is { } use ? (Node[])[NoticePage.Text(term: use)] : [],
            ]
        );

    /// <summary>The term that says what goods are for and where, if there is one.</summary>
    internal static string? UseOf(string goods) =>
        Terms.Has($"Goods/{goods}_aux") ? $"Goods/{goods}_aux" : null;

    void SetParameters((string name, string value)[]? parameters)
    {
        foreach (var (name, value) in parameters ?? [])
            Texts.Set(name, value);
    }

    static Label Amount(string text)
    {
        var label = NoticePage.Text(56);
        label.Face = Fonts.Title;
        label.Text = text;
        return label;
    }

    /// <summary>The name of a difficulty in its colour.</summary>
    static TextPlate Level(int difficulty) =>
        new(320)
        {
            Term = DifficultyManager.GetDifficultyTerm(difficulty),
            Label = { Colour = DifficultyManager.DifficultyColors[difficulty] },
        };

    static Spell Card(string id) => new() { Id = id };

    /// <summary>A row with a picture, a name with its amount, and what the gain is for.</summary>
    sealed class GainRow : Node
    {
        public GainRow(AccountGain gain)
        {
            Size = (700, 136);
            Add(
                new Picture(gain.Picture)
                {
                    At = (52, 68),
                    Size = (92, 92),
                    IsOnPage = true,
                }
            );
            Add(Line(36, 24, 48, gain.Line)).Face = Fonts.Title;
            if (gain.UseTerm is { } use)
                Add(Line(28, 90, 84, Terms.Translate(use))).Colour = TextQuiet;
        }

        static Label Line(float size, float y, float height, string text) =>
            new()
            {
                At = (120, y),
                Pivot = (0, .5f),
                Size = (580, height),
                TextSize = size,
                MinSize = Fonts.MinSize,
                Wraps = true,
                Colour = Colours.Text,
                Align = (0, .5f),
                Text = text,
            };
    }
}
