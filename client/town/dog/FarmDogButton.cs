using Corvane.Kit;
using Corvane.Modules;
using Corvane.Town;

namespace Corvane.Gui.Town;

/// <summary>On the main screen while the dog can be let out, or its house be finished.</summary>
public sealed class FarmDogButton : UIComponent
{
    readonly Pin _pin = new("dog", 50) { IsReady = true };
    Timer? _dogTimer;

    public FarmDogButton()
    {
        Rect.Size = new(120);
        _pin.Clicked = () => GameSceneFarmDog.Get()?.TryFinishDogState().Forget();
        Children = [_pin];
        Own(FarmDog.Follow(UpdateView));
        Own(() => _dogTimer?.Stop());
    }

    void UpdateView()
    {
        var dog = FarmDog.InstanceReadonly;
        _dogTimer?.Stop();
        Object.Active = dog.CanUnlockDogNow || dog.CanBuildDefaultDoghouseNow;
        _pin.Icon = dog.CanUnlockDogNow ? "dog" : "doghouse";
        if (!dog.endTime.IsNull && !dog.endTime.Passed)
            _dogTimer = Timer.SetTimeout(UpdateView, dog.endTime);
    }
}
