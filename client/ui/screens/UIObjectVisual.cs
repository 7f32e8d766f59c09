namespace Corvane.Gui;

/// <summary>The states of a <see cref="UIObject"/>, and the animations for certain transitions between them.</summary>
public readonly record struct UIObjectVisual(UIObjectState[] states, UIObjectTransition[] transitions);

/// <summary>A state of a <see cref="UIObject"/>. It determines which objects are visible.</summary>
public sealed class UIObjectState
{
    public string key { get; init; } = "Show";

    /// <summary>The objects that are visible in this state. Several states can contain the same object.</summary>
    public SceneObject[] enableObjects { get; init; } = [];

    public ObjectStateController? stateController { get; init; }

    /// <summary>The animation that plays when the state is entered. Transitions with their own animation override it.</summary>
    public UITransitionAnimation? defaultAnimation { get; init; }
}

/// <summary>The animation that plays when an object changes from one state to another.</summary>
public sealed record UIObjectTransition(string from, string to, UITransitionAnimation animation);

public sealed class UITransitionAnimation
{
    public Clip? animation { get; init; }

    /// <summary>Effects that are created when the animation starts.</summary>
    public InstantinateFX[] instantinateFx { get; init; } = [];
}

/// <summary>An effect, and the object to which it is added.</summary>
public readonly record struct InstantinateFX(Func<SceneObject> prefab, SceneObject targetParent);
