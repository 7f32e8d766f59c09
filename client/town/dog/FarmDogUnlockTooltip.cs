using Corvane.Gui.World;
using Corvane.Town;
using Corvane.World;

namespace Corvane.Gui.Town;

/// <summary>The sign above the doghouse or its empty lot. Shows the time until the dog or its house is ready, and then an icon to click.</summary>
public sealed class FarmDogUnlockTooltip : PinTooltip
{
    /// <summary>The countdown, beside a picture of what the player is waiting for: the dog or its house.</summary>
    readonly Bubble _waiting;

    readonly UIComponent _dog = Icons.Inline("dog", 84), _doghouse = Icons.Inline("doghouse", 84);
    readonly DisplayTimer _unlockTimer;

    public FarmDogUnlockTooltip() : base("dog")
    {
        var bar = new Bar(Tone.Honey, 40) { Rect = { Size = new(196, 40) } };
        _unlockTimer = new() { progressBar = new(bar, ProgressBarFormat.Countdown), onTimer = UpdateView };
        var row = new Row { Gap = 10, Align = new(.5f), Children = [_dog, _doghouse, bar] };
        _waiting = new Bubble(row) { Padding = new(18, 18, 24, 16), TailLength = 26, With = [_unlockTimer] }.OverCenter();
        Children = [_waiting];
        Own(EventManager.Instance.AddHandler<GameSceneFarmDog.DoghouseBuildStarted>(_ => UpdateView()));
    }

    static FarmDog Dog => FarmDog.InstanceReadonly;

    public override Task Show(EntityBehaviour entity)
    {
        UpdateView();
        return base.Show(entity);
    }

    /// <summary>Shows the icon if a click does something now, or the countdown for what comes next.</summary>
    public void UpdateView()
    {
        // The dog comes first, then its house, and then a reward for the house.
        Pin.Icon = Dog switch
        {
            { UnlockedDog: false } => "dog",
            { CanClaimDoghouseReward: true } => "gift",
            _ => "doghouse",
        };
        Pin.Object.Active = Dog.CanUnlockDogNow || Dog.CanBuildDefaultDoghouseNow || Dog.CanClaimDoghouseReward;
        // The wait for the house begins when the dog arrives. But its countdown stays hidden until a scenario has shown the start of the construction.
        bool isCounting = Dog.endTime.IsActive && GameSceneFarmDog.Get() is { CanShowTimer: true };
        _waiting.Object.Active = isCounting;
        _dog.Object.Active = !Dog.UnlockedDog;
        _doghouse.Object.Active = Dog.UnlockedDog;
        if (isCounting)
            _unlockTimer.range = TimeRange.FromEnd(Dog.endTime, Dog.UnlockedDog ? FarmDogData.Instance.doghouseBuildTime : FarmDogData.Instance.dogUnlockTime);
    }
}
