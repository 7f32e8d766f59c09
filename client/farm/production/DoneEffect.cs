using Corvane.Story;

namespace Corvane.Farm;

/// <summary>Shows letters that rise above an idle building, as if it were asleep.</summary>
public sealed class DoneEffect : Component
{
    protected override void OnCreate() => Load().Forget();

    async Task Load()
    {
        if (await App.Assets.BuildAsync("snooze", Object) is not { } letters)
            return;
        FBXAnimationController.AddTo(letters);
        foreach (var renderer in letters.AllBelow<Renderer>(inactive: true))
            renderer.CastsShadow = false;
        // Hidden during scenarios, because the letters would cover the characters' faces.
        Own(EventManager.Instance.AddHandler<Scenario.Changed>(_ => letters.Active = !Scenario.IsLetterboxActive));
    }
}
