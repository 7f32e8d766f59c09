using Corvane.Gui.World;
using Corvane.Town;

namespace Corvane.Gui.Town;

/// <summary>The tooltip above the dog: a reward to collect, a thought bubble with a bone, or the dog's name and the time until the next reward.</summary>
public sealed class FarmDogEntityTooltip : ClickableEntityTooltip
{
    static readonly Duration DreamDuration = Duration.Seconds(15);

    /// <summary>Places the middle of a part's lower edge at the position of the tooltip.</summary>
    static readonly Anchor AboveDog = Anchor.Center with { Pivot = new(.5f, 0) };

    /// <summary>A thought bubble with a bone. It is to the left, because small puffs lead from its lower right to the dog's head.</summary>
    readonly Panel _dream = new()
    {
        With = [new ShapeImage { Shape = new ThoughtShape() }],
        Rect = { Anchor = AboveDog, Size = new(148), Position = new(-66, 56) },
        Children = [new ShapeImage { Shape = new PlateShape(Color.Hex(0xCFE8F7), 58), Rect = { Size = new(116) } }, Icons.Image("bone", 122)],
    };

    /// <summary>The dog's name and the countdown to the next reward. Visible if there is neither a reward nor a dream.</summary>
    readonly Bubble _default;

    readonly Label _dogName = Lettering.Plain("", 32);
    readonly UIComponent _gift = Icons.Inline("gift", 64), _royalGift = Icons.Inline("giftRoyal", 64);

    /// <summary>The countdown to the next reward. It is a component of <see cref="_default"/>, so it only runs while that is visible.</summary>
    readonly DisplayTimer _dailyRewardTimer;

    /// <summary>The timer that closes the tooltip after a dream. Null if it was opened without one.</summary>
    Timer? _dreamStateTimer;

    bool _autoHide = true;

    public FarmDogEntityTooltip()
    {
        RewardRoot.Clicked = () => entityBehaviour.Alive()?.Tap();
        RenameButton = new(Tone.Sky, "edit", 26) { Clicked = () => Rename().Forget() };
        var bar = new Bar(Tone.Honey, 40).Sized(196, 40);
        _dailyRewardTimer = new() { progressBar = new(bar, ProgressBarFormat.Countdown), onTimer = Setup };
        var name = new Row { Gap = 16, Align = new(.5f), Children = [_dogName, RenameButton] };
        var nextReward = new Row { Gap = 10, Align = new(.5f), Children = [_gift, _royalGift, bar] };
        _default = new Bubble(name, nextReward) { Padding = new(24, 16, 24, 18), TailLength = 26, With = [_dailyRewardTimer] }.OverCenter();
        Children = [RewardRoot, _dream, _default];
        Own(() => _dreamStateTimer?.Stop());
    }

    public RoundButton RenameButton { get; }

    /// <summary>The sign for the daily reward. Only visible while the player can collect it.</summary>
    public Pin RewardRoot { get; } = new("gift", 50) { Rect = { Anchor = AboveDog } };

    /// <summary>Whether the dog is dreaming. If a reward becomes ready, <see cref="GameSceneFarmDog"/> shows it here, which ends the dream early.</summary>
    public bool DreamStateActive => _dreamStateTimer is { IsCompleted: false };

    /// <summary>Whether the tooltip closes when the player presses something else. False while it shows a reward or the dog's dream.</summary>
    public override bool AutoHide => _autoHide;

    /// <summary>Opens the tooltip. With a dream, it closes after some seconds. Without one, a running dream ends.</summary>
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

    /// <summary>Shows the reward if there is one, otherwise the dream or the dog's name. Called again when the next reward is ready.</summary>
    void Setup()
    {
        var dog = FarmDog.InstanceReadonly;
        bool canClaim = dog.CanClaimDailyReward(GameTime.timezone);
        UIComponent shown = canClaim ? RewardRoot : DreamStateActive ? _dream : _default;
        foreach (var part in (UIComponent[])[RewardRoot, _dream, _default])
            part.Object.Active = part == shown;
        _autoHide = shown == _default;
        // A premium doghouse gives better rewards, with their own icon.
        RewardRoot.Icon = dog.BuiltPremiumDoghouse ? "giftRoyal" : "gift";
        _gift.Object.Active = !dog.BuiltPremiumDoghouse;
        _royalGift.Object.Active = dog.BuiltPremiumDoghouse;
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
