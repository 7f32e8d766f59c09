using Corvane.Story;

namespace Corvane.Farm;

/// <summary>Letters that rise from a building that sleeps.</summary>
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
        // They would rise before the faces of those who play.
        Own(EventManager.Instance.AddHandler<Scenario.Changed>(_ => letters.Active = !Scenario.IsBetweenBars));
    }
}
