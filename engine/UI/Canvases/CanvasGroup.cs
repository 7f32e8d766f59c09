namespace Engine;

/// <summary>Sets the opacity of an object with all its descendants, and whether they react to pointers.</summary>
/// <remarks>Nested groups combine unless <see cref="IgnoresAbove"/> is set.</remarks>
public sealed class CanvasGroup : UIComponent
{
    public float Alpha
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            MarkBelow();
        }
    } = 1;

    /// <summary>Whether the controls in this group can be used. If false, they look disabled but still keep clicks from what is behind them.</summary>
    public bool Interactable
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            Control.RefreshBelow(this);
        }
    } = true;

    /// <summary>Whether the group's graphics receive pointer events. If false, clicks go through to what is behind them.</summary>
    public bool TakesPointers { get; set; } = true;

    /// <summary>Whether the group takes all clicks itself, as during a fade: nothing inside it and nothing behind it can be pressed.</summary>
    public bool IsClosed { get; set; }

    public bool IgnoresAbove
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            MarkBelow();
            Control.RefreshBelow(this);
        }
    }

    internal override void Enter()
    {
        base.Enter();
        MarkBelow();
        Control.RefreshBelow(this);
    }

    internal override void Leave()
    {
        base.Leave();
        MarkBelow();
        Control.RefreshBelow(this);
    }

    /// <summary>Returns the combined opacity of the canvas groups on an object and its ancestors.</summary>
    internal static float AlphaOf(SceneObject at)
    {
        float alpha = 1;
        for (var above = at; above != null; above = above.Parent)
            if (above.Get<CanvasGroup>() is { IsRunning: true } group)
            {
                alpha *= group.Alpha;
                if (group.IgnoresAbove)
                    break;
            }
        return alpha;
    }

    void MarkBelow()
    {
        if (HasObject && Object.IsLive)
            AppHost.Current.Layout.Canvases.MarkBelow(Object);
    }
}
