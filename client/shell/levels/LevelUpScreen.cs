using Corvane.Services;

namespace Corvane.Gui.Shell;

/// <summary>The event that is dispatched when the player has reached a new level.</summary>
public readonly record struct AchievedLevel(int Level) : EventManager.IEvent;

/// <summary>Levels the player up, and shows a gift and what is new. The first click opens the gift, the second closes the screen.</summary>
public sealed class LevelUpScreen : UIScreen, IRewardScreen, IScreenSetup
{
    public static readonly Lkey MaxLevel = "Highest level";
    static readonly Lkey LevelUp = "Level up!";
    static readonly Lkey MaxLevelDescription = "There is no higher level yet. More will come.";
    static readonly Lkey NewInYourTown = "New in your town";
    static readonly Lkey Gift = "Gift";
    static readonly Lkey Unwrap = "Unwrap";
    static readonly Lkey Hooray = "Hooray!";

    /// <summary>The minimum and maximum widths of the panel, in UI units. At the maximum, the pictures of people beside it are still partly visible.</summary>
    const float Width = 1110, MostWide = 1300;

    /// <summary>The space between the cards, and between them and the edge of the panel, in UI units.</summary>
    const float Gap = 18;

    /// <summary>The space for the last card's badge, which sticks out on the right and would otherwise be cut off, in UI units.</summary>
    const float Overhang = 12;

    readonly Image _rays = Rays.Image(2400, .5f, seconds: 20), _star = Icons.Image("exp", 470);
    readonly Ribbon _ribbon = new("", Tone.Berry, 64, 640);
    readonly WoodPanel _panel = new() { Rect = { Size = new(Width, 430), Position = new(0, -196) } };
    readonly Label _level = Lettering.Outlined("", 170, Tone.Honey.Ink), _description = Lettering.Plain("", 30, Palette.Mocha);
    readonly ScrollView _scroll = new() { Horizontal = true, With = [new TouchArea()] };
    readonly SimpleList _unlocked = new()
    {
        prefab = () => new UnlockedView(),
        With = [new Row { Gap = Gap, Padding = new(0, 0, Overhang, 0), FitsWidth = true, Align = new(0, .5f) }]
    };
    readonly LevelUpGift _gift = new(Gift);
    readonly CheeringPeople _people = new();

    /// <summary>Whether the gift is open, or there is none. The next click then closes the screen.</summary>
    bool _awardOpened;

    public LevelUpScreen()
    {
        _star.Add(_level.On(Anchor.Center, y: -14));
        ContinueButton = new BlockButton(Tone.Leaf, "", 30) { FontSize = 46, Clicked = Continue };
        _scroll.Content = _unlocked.Rect;
        _gift.Object.Add(new Button { Clicked = Continue });
        _panel.Content.Add(_scroll.In(Anchor.Fill), _description.In(Anchor.Top, new(0, 76, 0, 0)), _gift.In(Anchor.Right));
        fade = new() { Color = Color.White.Fade(0), Rect = { Anchor = Anchor.Fill, Margins = 0 } };
        Children =
        [
            fade,
            new Image { Color = Color.Hex(0xC98A2E, .45f) }.In(Anchor.Fill),
            _rays.On(Anchor.Center, y: 286), .. _people.Figures, _panel, _star.On(Anchor.Center, y: 286), _ribbon.On(Anchor.Center, y: 22),
            ContinueButton.Sized(400, 112).On(Anchor.Center, y: -420)
        ];
    }

    /// <summary>Opens the gift. If it is already open, closes the screen.</summary>
    public BlockButton ContinueButton { get; }

    public override ScreenControlMode screenControlMode => ScreenControlMode.Popup;

    /// <summary>Claims all levels for which the player has enough experience. Only what the last one unlocks is shown.</summary>
    public async Task Setup()
    {
        // After a lost connection, the player's last actions may have been undone. The experience for the new level is then missing again.
        if (!Inventory.InstanceReadonly.AvailableLevelUp)
        {
            Close();
            return;
        }
        var rewards = await ClaimLevels();
        int level = Inventory.InstanceReadonly.level;
        Show([.. rewards.Group()]);
        await _people.LoadPictures();
        EventManager.Instance.Dispatch(new AchievedLevel(level));
    }

    void Show(ItemStack[] gift)
    {
        var wallet = Inventory.InstanceReadonly;
        _level.Text = $"{wallet.level}";
        _ribbon.Localized(wallet.MaxLevelReached ? MaxLevel : LevelUp);
        _unlocked.SetData(Features.All<LevelNews>().SelectMany(part => part.Find(wallet.level)).OrderBy(news => news.Order));
        _description.Localized(wallet.MaxLevelReached ? MaxLevelDescription : _unlocked.itemsCount > 0 ? NewInYourTown : (LString)"");
        _gift.SetData(gift, isNarrow: _unlocked.itemsCount > 3);
        // The counters leave out the gift until it has flown to them.
        _gift.Hold();
        _awardOpened = _gift.IsEmpty;
        ContinueButton.Localized(_awardOpened ? Hooray : Unwrap);
        Place();
    }

    public override void OutsideClick() => Continue();

    void Continue()
    {
        if (_awardOpened)
        {
            base.OutsideClick();
            return;
        }
        _awardOpened = true;
        ContinueButton.Localized(Hooray);
        OpenAward().Forget();
    }

    protected internal override async Task OnClose()
    {
        // If something other than a click has closed the screen, the unopened gift flies to the counters now.
        _gift.Drop();
        await base.OnClose();
        _people.Stop();
    }

    protected override void Arrange() => _people.Arrange(ScreenWidth, _panel.Rect.Size.X);

    protected override void OnPlaySound(SoundEvent sound)
    {
        if (sound == SoundEvent.OnOpen)
            SoundConfig.C.levelup.PlayOnceInSpecial();
    }

    protected override Task PlayOpenAnim()
    {
        ProgressWidgets.Instance?.Hide();
        _star.Pop();
        _panel.Animate(.8f, 1, .35f, size => _panel.Object.Scale = new(size), Ease.OutBack).InRealTime();
        // The heading, the cards and the button appear one after another.
        _ribbon.Object.Scale = new(0, 1, 1);
        _ribbon.Object.ScaleTo(1, .3f, Ease.OutBack).InRealTime().After(.15f);
        int index = 0;
        foreach (var card in _unlocked.Elements<UnlockedView>())
            PopAfter(card, .35f, .3f + index++ * .08f);
        PopAfter(ContinueButton, .3f, .5f);
        _people.Cheer(this);
        Confetti.Rain(this, 60);
        return base.PlayOpenAnim();
    }

    static void PopAfter(UIComponent part, float duration, float delay)
    {
        part.Object.Scale = Vector3.Zero;
        part.Object.ScaleTo(1, duration, Ease.OutBack).InRealTime().After(delay);
    }

    static async Task<IEnumerable<ItemStack>> ClaimLevels()
    {
        var deficit = DeficitCalculator.CalculateDeficit();
        int money = Inventory.InstanceReadonly.money;
        var response = await new Inventory.LevelUpRequest();
        var wallet = Inventory.InstanceReadonly;
        AnalyticsEvent.MoneyDeficitLevelUpUpdate(new(deficit, DeficitCalculator.CalculateDeficit(), money, wallet.money), wallet.level).ClientTrack();
        FirebaseWrapper.SetLevel(wallet.level);
        return response.rewards ?? [];
    }

    async Task OpenAward()
    {
        using (Lock())
            await _gift.Open();
    }

    /// <summary>Makes the panel wide enough for the gift and all cards. If there are too many cards for that, the player can scroll them.</summary>
    void Place()
    {
        // All numbers are widths, from left to right: an edge, the cards, the gap between them and the gift, the gift, and the other edge.
        const float Edges = 2 * (WoodPanelShape.Frame + Gap);
        float gift = _gift.IsEmpty ? 0 : _gift.Rect.Size.X;
        float allCards = MathF.Max(0, _unlocked.itemsCount * (UnlockedView.Width + Gap) - Gap);
        float between = gift > 0 && allCards > 0 ? Gap : 0;
        float width = Math.Clamp(allCards + between + gift + Edges, Width, MostWide);
        float room = width - Edges;
        float visibleCards = MathF.Min(allCards, room - gift - between);
        // The cards and the gift are centred together.
        float left = Gap + (room - visibleCards - between - gift) / 2;
        _panel.Rect.Size = new(width, _panel.Rect.Size.Y);
        _scroll.Rect.Margins = new(left, 96, left + between + gift - Overhang, 14);
        _scroll.Value = default;
        _gift.Rect.Position = new(-left, -42);
        Arrange();
    }
}
