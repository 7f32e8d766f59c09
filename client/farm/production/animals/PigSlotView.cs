namespace Corvane.Farm;

/// <summary>A pig at its trough, through which feed runs while it eats.</summary>
public sealed class PigSlotView(string[] animalVariations, Vector3 place, float turn)
    : AnimalSlotView(animalVariations, place + Vector3.Transform(RoomForTrough, Rotation.FromDegrees(0, turn, 0)), turn)
{
    /// <summary>So far it steps back.</summary>
    static readonly Vector3 RoomForTrough = new(0, 0, .22f);

    /// <summary>The empty trough.</summary>
    readonly SceneObject _plateObject = new("plate");

    protected override (string Plain, string Golden) Food => ("troughFeed", "troughGoldenFeed");

    protected override void AnimationChanged(AnimationState state) => _plateObject.Active = state is AnimationState.@default or AnimationState.done;

    protected override Task OnLoaded(SceneObject variant, Vector3 food)
    {
        _plateObject.Position = food;
        variant.AddChild(_plateObject);
        return App.Assets.BuildAsync("trough", _plateObject);
    }
}
