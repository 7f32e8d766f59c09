namespace Corvane.Gui.Farm;

/// <summary>A panel with tools at the bottom of the window. The player drags a tool out of the panel and over other objects.</summary>
/// <remarks>This part shows and hides the panel. Tools follows the use of a tool, and Gathering handles drags that don't begin on one.</remarks>
public abstract partial class ProductionScreen : UIScreen
{
    readonly CanvasGroup _panelGroup = new();

    protected ProductionScreen()
    {
        panel.Object.Add(_panelGroup);
        panel.Closing = Close;
        Children = [panel, dragItem];
    }

    protected BottomPanel panel { get; } = new();

    /// <summary>Whether the panel is visible. Many tools hide it while the player drags them (<see cref="IProductionTool.HideOnDrag"/>).</summary>
    protected bool IsPanelShown { get; private set; } = true;

    /// <summary>Whether the panel stays hidden after a tool was used, because the screen is about to close.</summary>
    protected virtual bool StaysHidden => IsLeaving;

    protected override void OnOpening() => ShowPanel(true);
    protected override void Arrange() => ShrinkToWindow();

    /// <summary>Shows a hidden panel again when the screen above it has closed. If <see cref="StaysHidden"/> is true, closes this screen instead.</summary>
    protected internal override Task OnActivate(bool push)
    {
        bool isHidden = !push && !IsPanelShown;
        if (isHidden && StaysHidden)
            Close();
        else if (isHidden)
            ShowPanel(true);
        return base.OnActivate(push);
    }

    protected internal override Task OnDeactivate(bool pop)
    {
        EndDrag();
        return base.OnDeactivate(pop);
    }

    /// <summary>Scales the panel down if the window is too narrow for it and some space on both sides.</summary>
    protected void ShrinkToWindow() => panel.Object.Scale = new(FitWidth(panel.Rect.Size.X + 40));

    void ShowPanel(bool isShown)
    {
        IsPanelShown = isShown;
        _panelGroup.TakesPointers = isShown;
        _panelGroup.FadeTo(isShown ? 1 : 0, .12f).InRealTime();
    }
}
