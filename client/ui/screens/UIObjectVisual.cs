namespace Corvane.Gui;

/// <summary>The states of a <see cref="UIObject"/>, and movements that play between certain two of them.</summary>
public readonly record struct UIObjectVisual(UIObjectState[] states, UIObjectTransition[] transitions);

/// <summary>One way in which an object can look.</summary>
public sealed class UIObjectState
{
    public string key { get; init; } = "Show";

    /// <summary>What is shown only in this state, or in others that name it, too.</summary>
    public SceneObject[] enableObjects { get; init; } = [];

    public ObjectStateController? stateController { get; init; }

    /// <summary>Plays when the state is entered, unless a transition has a movement of its own.</summary>
    public UITransitionAnimation? defaultAnimation { get; init; }
}

/// <summary>What plays on the way from one state to another.</summary>
public sealed record UIObjectTransition(string from, string to, UITransitionAnimation animation);

public sealed class UITransitionAnimation
{
    public Clip? animation { get; init; }

    /// <summary>Made when the movement begins.</summary>
    public InstantinateFX[] instantinateFx { get; init; } = [];
}

/// <summary>An effect, and where it is put.</summary>
public readonly record struct InstantinateFX(Func<SceneObject> prefab, SceneObject targetParent);
