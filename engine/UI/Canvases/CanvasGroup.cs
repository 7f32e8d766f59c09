namespace Engine;

/// <summary>Opacity and input for a whole branch. Groups multiply and add up unless <see cref="IgnoresAbove"/>.</summary>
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

    /// <summary>False greys out controls below; they swallow input.</summary>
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

    /// <summary>False lets pointers through to what lies behind.</summary>
    public bool TakesPointers { get; set; } = true;

    /// <summary>Pointers meet the group's own object in place of all that lies in it: nothing there can be pressed, nor what lies behind.</summary>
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

    /// <summary>The opacity that the groups on an object and above it give together.</summary>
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
