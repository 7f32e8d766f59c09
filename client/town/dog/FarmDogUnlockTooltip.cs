using Corvane.Gui.World;
using Corvane.Town;
using Corvane.World;

namespace Corvane.Gui.Town;

/// <summary>The sign above the doghouse or its empty lot. Shows the time until the dog or its house is ready, and then an icon to click.</summary>
public sealed class FarmDogUnlockTooltip : PinTooltip
{
    readonly Bar _bar = new(Tone.Honey, 40) { Rect = { Size = new(196, 40) } };
    readonly UIComponent _dog = Icons.Inline("dog", 84), _doghouse = Icons.Inline("doghouse", 84);
    readonly Bubble _waiting;
    readonly DisplayTimer _unlockTimer;

    public FarmDogUnlockTooltip() : base("dog")
    {
        _unlockTimer = new() { progressBar = new(_bar, ProgressBarFormat.Countdown), onTimer = UpdateView };
        var row = new Row { Gap = 10, Align = new(.5f), Children = [_dog, _doghouse, _bar] };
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

    public void UpdateView()
    {
        bool isReady = Dog.CanUnlockDogNow || Dog.CanBuildDefaultDoghouseNow;
        bool isCounting = !Dog.endTime.IsNull && !Dog.endTime.Passed && GameSceneFarmDog.Get() is { CanShowTimer: true };
        _waiting.Object.Active = isCounting;
        _dog.Object.Active = !Dog.UnlockedDog;
        _doghouse.Object.Active = Dog.UnlockedDog;
        Pin.Object.Active = isReady || Dog.CanClaimDoghouseReward;
        Pin.Icon = Dog.CanClaimDoghouseReward ? "gift" : Dog.UnlockedDog ? "doghouse" : "dog";
        Pin.IsReady = true;
        if (isCounting)
            _unlockTimer.range = TimeRange.FromEnd(Dog.endTime, Dog.UnlockedDog ? FarmDogData.Instance.doghouseBuildTime : FarmDogData.Instance.dogUnlockTime);
    }
}
