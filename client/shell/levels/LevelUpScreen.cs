using Corvane.Kit;
using Corvane.Modules;
using Corvane.Network;

namespace Corvane.Gui.Shell;

/// <summary>A new level was reached and claimed.</summary>
public readonly record struct AchievedLevel(int Level) : EventManager.IEvent;

/// <summary>Claims a new level, and celebrates it: what it opens, and its gift. The first tap unwraps the gift, the second sends it to the counters.</summary>
public sealed class LevelUpScreen : UIScreen, IScreenSetup
{
    public static readonly Lkey MaxLevel = "Highest level";
    static readonly Lkey LevelUp = "Level up!";
    static readonly Lkey MaxLevelDescription = "There is no higher level yet. More will come.";
    static readonly Lkey NewInYourTown = "New in your town";
    static readonly Lkey Gift = "Gift";
    static readonly Lkey Unwrap = "Unwrap";
    static readonly Lkey Hooray = "Hooray!";

    static readonly Color[] Paper = [Tone.Leaf.Face, Tone.Sky.Face, Tone.Honey.Face, Tone.Berry.Face, Tone.Plum.Face, Palette.White];

    readonly Image _rays = Icons.Image("fx-rays", 2400), _star = Icons.Image("exp", 470);
    readonly Ribbon _ribbon = new("", Tone.Berry, 64, 640);
    readonly WoodPanel _panel = new() { Rect = { Size = new(1110, 430), Position = new(0, -196) } };
    readonly Label _level = Lettering.Outlined("", 170, Tone.Honey.Ink), _description = Lettering.Plain("", 30, Palette.Mocha);
    readonly ScrollView _scroll = new() { Horizontal = true, With = [new TouchArea()] };
    readonly Row _unlocked = new() { Gap = 18, FitsWidth = true, Align = new(0, .5f) };
    readonly LevelUpGift _gift = new(Gift);
    readonly BlockButton _button;
    readonly List<UIComponent> _cards = [];
    readonly Image[] _people = [Person("lisa", -760), Person("sam", 760)];
    readonly CanvasGroup _all;
    Tween? _turn;
    bool _awardOpened;

    public LevelUpScreen()
    {
        _all = Object.GetOrAdd<CanvasGroup>();
        _rays.Color = Color.Hex(0xFFF1C4, .5f);
        _rays.Rect.Position = _star.Rect.Position = new(0, 286);
        _level.Rect.Position = new(0, -14);
        _star.Object.AddChild(_level);
        _ribbon.Rect.Position = new(0, 22);
        _button = new BlockButton(Tone.Leaf, "", 30) { FontSize = 46, Clicked = OutsideClick, Rect = { Size = new(400, 112), Position = new(0, -420) } };
        _description.Rect.Anchor = Anchor.Top;
        _description.Rect.Position = new(0, -76);
        _scroll.Content = _unlocked.Rect;
        _scroll.Rect.Anchor = Anchor.Fill;
        _gift.Rect.Anchor = Anchor.Right;
        _gift.Rect.Position = new(-18, -38);
        _panel.Content.Object.AddChild(_scroll);
        _panel.Content.Object.AddChild(_description);
        _panel.Content.Object.AddChild(_gift);
        fade = new() { Color = Color.White.Fade(0), Rect = { Anchor = Anchor.Fill, Margins = 0 } };
        Children = [fade, new Image { Color = Color.Hex(0xC98A2E, .45f), Rect = { Anchor = Anchor.Fill, Margins = 0 } }, _rays, _people[0], _people[1], _panel, _star, _ribbon, _button];
    }

    public override ScreenControlMode screenControlMode => ScreenControlMode.Popup;

    /// <summary>Levels that the experience reaches all count at once; only the last one's news are shown.</summary>
    public async Task Setup()
    {
        var response = await new Inventory.LevelUpRequest();
        var wallet = Inventory.InstanceReadonly;
        _level.Text = $"{wallet.level}";
        _ribbon.Localized(wallet.MaxLevelReached ? MaxLevel : LevelUp);
        ShowUnlocked([.. LevelNews.Find(wallet.level)]);
        _description.Localized(wallet.MaxLevelReached ? MaxLevelDescription : _cards.Count > 0 ? NewInYourTown : (LString)"");
        _gift.SetData([.. (response.rewards ?? []).Group()]);
        // What is in the gift hasn't reached the counters yet.
        _gift.Hold();
        _awardOpened = _gift.IsEmpty;
        _button.Localized(_awardOpened ? Hooray : Unwrap);
        Place();
        EventManager.Instance.Dispatch(new AchievedLevel(wallet.level));
    }

    public override void OutsideClick()
    {
        if (_awardOpened)
        {
            _gift.Drop();
            base.OutsideClick();
            return;
        }
        _awardOpened = true;
        _button.Localized(Hooray);
        OpenAward().Forget();
    }

    protected internal override async Task OnClose()
    {
        await base.OnClose();
        _turn?.Kill();
    }

    protected override void OnPlaySound(SoundEvent sound)
    {
        if (sound == SoundEvent.OnOpen)
            SoundConfig.C.levelup.PlayOnceInSpecial();
    }

    protected override Task PlayCloseAnim()
    {
        _panel.Object.ScaleTo(.9f, .2f, Ease.InQuad).InRealTime();
        return _all.FadeTo(0, .2f).InRealTime().Ended;
    }

    protected override Task PlayOpenAnim()
    {
        _all.Alpha = 1;
        _star.Pop();
        _panel.Animate(.8f, 1, .35f, size => _panel.Object.Scale = new(size), Ease.OutBack).InRealTime();
        foreach (var person in _people)
            person.Animate(-420, 0, .45f, y => person.Rect.Shift = new(0, y), Ease.OutBack).InRealTime();
        _button.Object.Scale = Vector3.Zero;
        _button.Object.ScaleTo(1, .3f, Ease.OutBack).InRealTime().After(.5f);
        _turn = this.Animate(0, 360, 20, angle => _rays.Object.Angles = new(0, 0, angle), Ease.Linear).InRealTime().Repeat();
        _ribbon.Object.Scale = new(0, 1, 1);
        _ribbon.Object.ScaleTo(1, .3f, Ease.OutBack).InRealTime().After(.15f);
        for (int i = 0; i < _cards.Count; i++)
        {
            _cards[i].Object.Scale = Vector3.Zero;
            _cards[i].Object.ScaleTo(1, .35f, Ease.OutBack).InRealTime().After(.3f + i * .08f);
        }
        for (int i = 0; i < 60; i++)
            Scatter();
        return Task.CompletedTask;
    }

    async Task OpenAward()
    {
        using (Lock())
            await _gift.Open();
    }

    void ShowUnlocked(IReadOnlyList<LevelNews.Entry> news)
    {
        _cards.Clear();
        _unlocked.Object.DestroyChildren();
        foreach (var entry in news)
        {
            var card = new LevelUpCard(entry);
            _unlocked.Object.AddChild(card);
            _cards.Add(card);
        }
    }

    /// <summary>The gift has its place at the right; a few cards stand in the middle of the rest, many can be scrolled.</summary>
    void Place()
    {
        const float Margin = 18, Width = LevelUpCard.Width + 18;
        float giftWidth = _gift.IsEmpty ? 0 : _gift.Rect.Size.X + 18;
        float room = _panel.Rect.Size.X - 2 * (WoodPanelShape.Frame + Margin) - giftWidth, taken = MathF.Min(room, _cards.Count * Width - 18);
        float left = Margin + (room - taken) / 2;
        _scroll.Rect.Margins = new(left, 100, Margin + giftWidth + (room - taken) / 2, 24);
        _scroll.Value = default;
        if (_cards.Count == 0)
            _gift.Rect.Position = new(-(_panel.Rect.Size.X - _gift.Rect.Size.X) / 2, -38);
        else
            _gift.Rect.Position = new(-Margin, -38);
    }

    static Image Person(string name, float x)
    {
        var person = Icons.Image(name, 620);
        person.Rect.Anchor = Anchor.Bottom;
        person.Rect.Position = new(x, -150);
        return person;
    }

    /// <summary>A piece of confetti, from above and turning.</summary>
    void Scatter()
    {
        var random = Random.Shared;
        var piece = new Image { Color = Paper[random.Next(Paper.Length)], TakesPointers = false, Rect = { Size = new(12 + random.Next(10), 14 + random.Next(10)) } };
        Object.AddChild(piece);
        float x = random.Next(-960, 960), drift = random.Next(-90, 90), turns = random.Next(-900, 900);
        piece.Rect.Position = new(x, 700);
        piece.Animate(0, 1, 1.6f + random.NextSingle() * 1.2f, way =>
        {
            piece.Rect.Position = new(x + drift * MathF.Sin(way * 7), 640 - way * 1300);
            piece.Object.Angles = new(0, 0, turns * way);
        }, Ease.Linear).InRealTime().After(random.NextSingle() * .6f).OnEnd(_ => piece.DestroyObject());
    }
}
