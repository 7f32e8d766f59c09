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

    readonly Image _star = Icons.Image("exp", 470);
    readonly Label _level = Lettering.Outlined("", 170, Tone.Honey.Ink);
    readonly Ribbon _ribbon = new("", Tone.Berry, 64, 640);
    readonly LevelUpGift _gift = new(Gift);
    readonly LevelUpPanel _panel;
    readonly CheeringPeople _people = new();

    /// <summary>Whether the gift is open, or there is none. The next click then closes the screen.</summary>
    bool _awardOpened;

    public LevelUpScreen()
    {
        _star.Add(_level.On(Anchor.Center, y: -14));
        _gift.Object.Add(new Button { Clicked = OutsideClick });
        var tooltip = new UnlockedTooltip();
        _panel = new(_gift, tooltip);
        ContinueButton = new BlockButton(Tone.Leaf, "", 30) { FontSize = 46, Clicked = OutsideClick };
        fade = BlurredWorld();
        Children =
        [
            fade,
            // Golden light over the blurred world.
            new Image { Color = Color.Hex(0xC98A2E, .45f) }.In(Anchor.Fill),
            Rays.Image(2400, .5f, seconds: 20).On(Anchor.Center, y: 286),
            .. _people.Figures,
            _panel.On(Anchor.Center, y: -196),
            _star.On(Anchor.Center, y: 286),
            _ribbon.On(Anchor.Center, y: 22),
            ContinueButton.Sized(400, 112).On(Anchor.Center, y: -420),
            tooltip
        ];
    }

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
        Show(level, [.. rewards.Group()]);
        await _people.LoadPictures();
        EventManager.Instance.Dispatch(new AchievedLevel(level));
    }

    /// <summary>Levels the player up, and reports to analytics what the player could afford before and after that. Returns the rewards.</summary>
    static async Task<List<ItemStack>> ClaimLevels()
    {
        var deficit = DeficitCalculator.CalculateDeficit();
        int money = Inventory.InstanceReadonly.money;
        var response = await new Inventory.LevelUpRequest();
        var wallet = Inventory.InstanceReadonly;
        AnalyticsEvent.MoneyDeficitLevelUpUpdate(new(deficit, DeficitCalculator.CalculateDeficit(), money, wallet.money), wallet.level).ClientTrack();
        FirebaseWrapper.SetLevel(wallet.level);
        return response.rewards ?? [];
    }

    void Show(int level, ItemStack[] gift)
    {
        bool isLast = Inventory.InstanceReadonly.MaxLevelReached;
        UnlockedView.Data[] news = [.. Features.All<LevelNews>().SelectMany(part => part.Find(level)).OrderBy(card => card.Order)];
        _level.Text = $"{level}";
        _ribbon.Localized(isLast ? MaxLevel : LevelUp);
        _panel.Show(isLast ? MaxLevelDescription : news.Length > 0 ? NewInYourTown : LString.Empty, news, gift);
        _awardOpened = _gift.IsEmpty;
        ContinueButton.Localized(_awardOpened ? Hooray : Unwrap);
        Arrange();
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
        foreach (var (index, card) in _panel.Cards.Index())
            PopAfter(card, .35f, .3f + index * .08f);
        PopAfter(ContinueButton, .3f, .5f);
        _people.Cheer();
        Confetti.Rain(this, 60);
        return base.PlayOpenAnim();
    }

    static void PopAfter(UIComponent part, float duration, float delay)
    {
        part.Object.Scale = Vector3.Zero;
        part.Object.ScaleTo(1, duration, Ease.OutBack).InRealTime().After(delay);
    }

    /// <summary>Opens the gift. If it is already open, closes the screen. Called for clicks anywhere, also on the gift and the button.</summary>
    public override void OutsideClick()
    {
        if (_awardOpened)
            base.OutsideClick();
        else
            OpenAward().Forget();
    }

    async Task OpenAward()
    {
        _awardOpened = true;
        ContinueButton.Localized(Hooray);
        using (Lock())
            await _gift.Open();
    }

    protected internal override async Task OnClose()
    {
        // The gift flies to the counters. It may still be wrapped, if something other than a click has closed the screen.
        _gift.Drop();
        await base.OnClose();
        _people.Stop();
    }
}
