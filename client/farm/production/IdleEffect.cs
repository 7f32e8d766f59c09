using Corvane.Story;

namespace Corvane.Farm;

/// <summary>Shows that a building is idle: the letter Z rises above it again and again, as if it were asleep.</summary>
public sealed class IdleEffect : Component
{
    protected override void OnCreate() => Load().Forget();

    async Task Load()
    {
        var letters = await App.Assets.BuildAsync("snooze", Object);
        if (letters == null)
            return;
        FBXAnimationController.AddTo(letters);
        foreach (var renderer in letters.AllBelow<Renderer>(inactive: true))
            renderer.CastsShadow = false;
        // Hidden during scenarios, because the letters would cover the characters' faces.
        Own(EventManager.Instance.AddHandler<Scenario.Changed>(_ => letters.Active = !Scenario.IsLetterboxActive));
    }
}
