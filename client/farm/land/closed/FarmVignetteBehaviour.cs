using Corvane.World;

namespace Corvane.Farm;

/// <summary>Darkens what stands within an outline of closed land, once.</summary>
public sealed class FarmVignetteBehaviour : Component
{
    /// <summary>All pictures below it that stand there.</summary>
    public required SceneObject obstaclesContainer { get; init; }

    /// <summary>Its children that stand there.</summary>
    public required SceneObject animalsContainer { get; init; }

    public required SimpleArea vignetteArea { get; init; }

    protected override void OnStart()
    {
        foreach (var picture in obstaclesContainer.AllBelow<PrefabHelper>().ToArray())
            Mark(picture.Object);
        foreach (var animal in animalsContainer.Children.ToArray())
            Mark(animal);
    }

    void Mark(SceneObject thing)
    {
        if (vignetteArea.IsPointIn(thing.WorldPosition.ToVector2()))
            (thing.GetAbove<EntityView>() ?? Wrap(thing)).underVignette = true;
    }

    /// <summary>The view takes its place, and it stands below. Taps go to what lies behind, as before.</summary>
    static EntityView Wrap(SceneObject thing)
    {
        var parent = thing.Parent!;
        var view = parent.AddChild(new EntityView(thing));
        view.Object.Get<BoxCollider>()!.Enabled = false;
        return view;
    }
}
