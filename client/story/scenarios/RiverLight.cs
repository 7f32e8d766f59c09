namespace Corvane.Story;

/// <summary>A floating lantern with its light. It drifts down the river in scenarios.</summary>
[Template("riverLight")]
public sealed class RiverLight : Component
{
    public RiverLight() => Children = [new LanternGlow(.45f) { Object = { Position = new(0, .3f, 0) } }];

    protected override void OnCreate() => App.Assets.BuildAsync("floatingLantern", Object).Forget();
}
