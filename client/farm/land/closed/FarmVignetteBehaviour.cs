using Corvane.World;

namespace Corvane.Farm;

/// <summary>Darkens the objects inside an area of closed land when the component starts. Puts each into an <see cref="EntityView"/> if it has none.</summary>
public sealed class FarmVignetteBehaviour : Component
{
    /// <summary>The object whose descendants with a <see cref="PrefabHelper"/> are darkened if they are inside <see cref="vignetteArea"/>.</summary>
    public required SceneObject obstaclesContainer { get; init; }

    /// <summary>The object whose direct children are darkened if they are inside <see cref="vignetteArea"/>.</summary>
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

    /// <summary>Inserts a view between an object and its parent, because only views can be darkened. The view ignores clicks.</summary>
    static EntityView Wrap(SceneObject thing)
    {
        var parent = thing.Parent!;
        var view = parent.AddChild(new EntityView(thing));
        view.Object.Get<BoxCollider>()!.Enabled = false;
        return view;
    }
}
