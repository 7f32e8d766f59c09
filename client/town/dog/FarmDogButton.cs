/*
 * Offers the next step with the dog while one is possible, and otherwise stays hidden. UpdateData
 * also sets a timer for the module's end time, which invalidates the button, so that it reacts
 * when a wait runs out.
 */
using Corvane.Gui.Shell;
using Corvane.Town;

namespace Corvane.Gui.Town;

/// <summary>The HUD button that unlocks the dog or finishes its house. Hidden while neither is possible.</summary>
public sealed class FarmDogButton : HudButton<FarmDog>
{
    readonly Image _picture = Icons.Image("dog", 104);
    Timer? _dogTimer;

    public FarmDogButton() : base(new(120)) => Body.Add(_picture.Around(60, 60), Badge.Check().Around(104, 20));

    protected override void Open() => GameSceneFarmDog.Get()?.TryFinishDogState().Forget();

    protected override void OnDisable() => _dogTimer?.Stop();

    protected override void UpdateData()
    {
        IsShown = Module.CanUnlockDogNow || Module.CanBuildDefaultDoghouseNow;
        // Unlocking comes first: the doghouse picture only appears when the dog can't be unlocked
        // now.
        _picture.Sprite = App.Assets.Get<Sprite>(Module.CanUnlockDogNow ? "dog" : "doghouse");
        Timer.SetTimeout(ref _dogTimer, Invalidate, Module.endTime.IsActive ? Module.endTime : null);
    }
}
