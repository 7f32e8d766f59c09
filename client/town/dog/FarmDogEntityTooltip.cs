using Corvane.Gui.World;
using Corvane.Town;

namespace Corvane.Gui.Town;

/// <summary>The tooltip above the dog: a reward to collect, a thought bubble with a bone, or the dog's name and the time until the next reward.</summary>
public sealed class FarmDogEntityTooltip : ClickableEntityTooltip
{
    static readonly Duration DreamDuration = Duration.Seconds(15);

    readonly Pin _reward = new("gift", 50) { IsReady = true, Rect = { Anchor = Bottom } };
    readonly Panel _dream = new()
    {
        With = [new ShapeImage { Shape = new ThoughtShape() }],
        Rect = { Anchor = Bottom, Size = new(148), Position = new(-66, 56) },
        Children = [new ShapeImage { Shape = new PlateShape(Color.Hex(0xCFE8F7), 58), Rect = { Size = new(116) } }, Icons.Image("bone", 122)],
    };
    readonly UIComponent _gift = Icons.Inline("gift", 64), _royalGift = Icons.Inline("giftRoyal", 64);
    readonly Label _dogName = Lettering.Plain("", 32);
    readonly Bar _bar = new(Tone.Honey, 40) { Rect = { Size = new(196, 40) } };
    readonly DisplayTimer _dailyRewardTimer;
    readonly Bubble _default;
    bool _autoHide = true;
    Timer? _dreamStateTimer;

    public FarmDogEntityTooltip()
    {
        _reward.Clicked = () => entityBehaviour.Alive()?.Tap();
        _dailyRewardTimer = new() { progressBar = new(_bar, ProgressBarFormat.Countdown), onTimer = Setup };
        RenameButton = new(Tone.Sky, "edit", 26) { Clicked = () => Rename().Forget() };
        _default = new(
            new Panel { With = [new Row { Gap = 16, Align = new(.5f) }], Children = [_dogName, RenameButton] },
            new Panel { With = [new Row { Gap = 10, Align = new(.5f) }], Children = [_gift, _royalGift, _bar] })
        { Padding = new(24, 16, 24, 18), TailLength = 26, With = [_dailyRewardTimer], Rect = { Anchor = Bottom, Position = new(0, 26) } };
        Children = [_reward, _dream, _default];
    }

    public RoundButton RenameButton { get; }

    /// <summary>The sign for the daily reward. Only visible while the player can collect it.</summary>
    public Pin RewardRoot => _reward;

    public bool DreamStateActive => _dreamStateTimer is { IsCompleted: false };

    /// <summary>Whether the tooltip closes when the player presses something else. False while it shows a reward or the dog's dream.</summary>
    public override bool AutoHide => _autoHide;

    static Anchor Bottom => Anchor.Center with { Pivot = new(.5f, 0) };

    public Task Show(FarmDogEntityBehaviour dog, bool showDream)
    {
        Timer.SetTimeout(ref _dreamStateTimer, Close, showDream ? Timestamp.Now + DreamDuration : null);
        Setup();
        return Show(dog);
    }

    public override void Close()
    {
        Utils.Take(ref _dreamStateTimer)?.Stop();
        base.Close();
    }

    protected override void OnDestroy()
    {
        _dreamStateTimer?.Stop();
        base.OnDestroy();
    }

    void Setup()
    {
        var dog = FarmDog.InstanceReadonly;
        bool canClaim = dog.CanClaimDailyReward(GameTime.timezone);
        _autoHide = !canClaim && !DreamStateActive;
        _reward.Object.Active = canClaim;
        _dream.Object.Active = DreamStateActive && !canClaim;
        _default.Object.Active = _autoHide;
        // A premium doghouse gives better rewards, with their own icon.
        _reward.Icon = dog.BuiltPremiumDoghouse ? "giftRoyal" : "gift";
        (_gift.Object.Active, _royalGift.Object.Active) = (!dog.BuiltPremiumDoghouse, dog.BuiltPremiumDoghouse);
        if (canClaim)
            return;
        var next = dog.NextDailyRewardTime(GameTime.timezone);
        _dailyRewardTimer.range = TimeRange.FromEnd(next, next - Timestamp.Now);
        _dogName.Text = dog.DogName;
    }

    async Task Rename()
    {
        Close();
        await ScreenController.Screen<FarmDogNameScreen>().Show().WaitForClose();
    }
}
