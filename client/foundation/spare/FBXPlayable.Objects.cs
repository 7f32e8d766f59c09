namespace Corvane;

// Each part of the model has an object. A state shows the objects that it moves, and hides all others.
public sealed partial class FBXPlayable
{
    /// <summary>The objects that <see cref="AnimationPart.original"/> functions have created.</summary>
    readonly Dictionary<Func<SceneObject>, SceneObject> _instancing = [];

    /// <summary>Returns the object of a part. Parts with the same <see cref="AnimationPart.original"/> share one object, created by the first call.</summary>
    public SceneObject? GetInstance(AnimationPart part)
    {
        if (part.rig != null || part.original == null)
            return part.rig;
        if (_instancing.TryGetValue(part.original, out var known))
            return known;
        var copy = Object.AddChild(part.original());
        // The suffix only shows developers that the object was created here. The rotation turns its front towards the camera.
        copy.Name += "/t";
        copy.WorldRotation = StateObject.CopyRotation;
        return _instancing[part.original] = copy;
    }

    /// <summary>Returns the movements of a state, except those of parts that don't exist or have no object.</summary>
    List<Movement> GetMovements(State state)
    {
        List<Movement> movements = [];
        foreach (var entry in state.animations)
            if (parts.ElementAtOrDefault((int)entry.animation) is { } part && GetInstance(part) is { } moved)
                movements.Add(new(moved, entry, part));
        return movements;
    }

    void ShowOnly(List<Movement> movements)
    {
        foreach (var thing in parts.Select(GetInstance))
            thing?.Active = movements.Exists(movement => movement.Object == thing);
    }
}
