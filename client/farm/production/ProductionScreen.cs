namespace Corvane.Gui.Farm;

/// <summary>A panel with tools at the bottom of the window. The player drags a tool out of the panel and over other objects.</summary>
/// <remarks>
/// Derived classes follow the use of a tool with these methods: <see cref="OnStartDragInternal"/>, <see cref="OnDragInternal"/> for each movement,
/// <see cref="OnToolReleased"/> if the player has dragged the tool from its tile, and <see cref="OnEndDragInternal"/>. The last one sends all changes of
/// the tool together. Only then does the tool return to its tile. The other part handles drags that don't begin on a tool.
/// </remarks>
public abstract partial class ProductionScreen : UIScreen
{
    /// <summary>The hint above the selected building while the player holds a tool but hasn't used it yet.</summary>
    protected static readonly Lkey BeginHere = "Begin here";

    readonly CanvasGroup _panelGroup = new();
    readonly Image _dragIcon = new() { KeepsAspect = true, TakesPointers = false, Rect = { Anchor = Anchor.Fill, Margins = 0 } };

    /// <summary>The tile from which the player has dragged the current tool. Null if the tool is used with a click, or if there is none.</summary>
    IProductionItemView? _dragView;

    Tween? _iconTween, _swing;

    protected ProductionScreen()
    {
        panel.Object.Add(_panelGroup);
        panel.Closing = Close;
        dragItem.Object.AddChild(_dragIcon);
        Children = [panel, dragItem];
    }

    /// <summary>Whether the player is using a tool.</summary>
    public bool DragActive { get; private set; }

    /// <summary>The tool that the player is using, or null. After its release, it stays set until all its changes have been sent.</summary>
    protected IProductionTool? CurrentTool { get; private set; }

    protected BottomPanel panel { get; } = new();

    /// <summary>The picture of the tool, which follows the pointer.</summary>
    protected Panel dragItem { get; } = new()
    {
        With = [new Canvas { SortingOrder = CanvasOrder.InHand }],
        Rect = { Size = new(130) },
        Object = { Active = false }
    };

    /// <summary>Whether the player has dragged the current tool from its tile, instead of using it with a click.</summary>
    protected bool IsDraggedOut => _dragView != null;

    /// <summary>The position at which the player pressed the tool's tile, in screen pixels. The pointer can be far away from it when the drag begins.</summary>
    protected Vector2 ToolPressPosition { get; private set; }

    /// <summary>Whether the tools are used on parts of the panel itself, so that the panel must stay visible while the player drags a tool.</summary>
    protected virtual bool IsUsedInPanel => false;

    /// <summary>Whether the panel stays hidden after a tool was used, because the screen is about to close.</summary>
    protected virtual bool StaysHidden => IsLeaving;

    /// <summary>Whether the panel is visible. It is hidden while the player drags a tool over the world.</summary>
    bool IsPanelShown => _panelGroup.TakesPointers;

    /// <summary>Releases the current tool. Does nothing if the player isn't using one.</summary>
    public void EndDrag()
    {
        if (DragActive)
            FinishDrag().Forget();
    }

    protected override void OnOpening() => ShowPanel(true);

    /// <summary>Shows a hidden panel again when the screen above it has closed. If <see cref="StaysHidden"/> is true, closes this screen instead.</summary>
    protected internal override Task OnActivate(bool push)
    {
        if (!push && !IsPanelShown)
            if (StaysHidden)
                Close();
            else
                ShowPanel(true);
        return base.OnActivate(push);
    }

    protected internal override Task OnDeactivate(bool pop)
    {
        EndDrag();
        return base.OnDeactivate(pop);
    }

    protected override void Arrange() => ScalePanel();

    /// <summary>Scales the panel down if the window is too narrow for it.</summary>
    protected void ScalePanel() => panel.Object.Scale = new(FitWidth(panel.Rect.Size.X + 40));

    /// <summary>Lets the player drag tools out of a list.</summary>
    protected void ListenTo(HorizontalScrollRectEx list)
    {
        list.OnBeginItemDrag = BeginDrag;
        list.OnItemDrag = DoDrag;
        list.OnEndItemDrag = e =>
        {
            // The pointer may have moved since the last frame.
            DoDrag(e);
            if (DragActive)
                OnToolReleased();
            EndDrag();
        };
    }

    /// <summary>Returns whether the visible panel covers a point of the screen.</summary>
    protected bool HasPanelAt(Vector2 point) => IsPanelShown && panel.Rect.ContainsScreen(point);

    /// <summary>Starts using a tool, and releases the previous one first. Derived classes call this for clicks, and <see cref="EndDrag"/> afterwards.</summary>
    protected void StartTool(IProductionTool tool)
    {
        EndDrag();
        CurrentTool = tool;
        DragActive = true;
        tool.OnActivate();
        OnStartDragInternal();
    }

    /// <summary>Shows the picture of a tool at the pointer, until the tool is released.</summary>
    protected void ShowToolPicture(IProductionTool tool)
    {
        _dragIcon.Sprite = App.Assets.Get<Sprite>(tool.Icon);
        dragItem.Object.Active = true;
        _iconTween?.Kill();
        _iconTween = dragItem.Pop();
    }

    /// <summary>Swings the picture of the tool at the pointer, as a sign that the tool has been used.</summary>
    protected void SwingToolPicture()
    {
        _swing?.Kill();
        _swing = _dragIcon.Animate(0, MathF.PI, .22f, swing => _dragIcon.Object.Angles = new(0, 0, 40 * MathF.Sin(swing)), Ease.OutQuad).InRealTime();
    }

    protected void MoveToolPicture(Vector2 point)
    {
        if (Rect.FromScreen(point, out var position))
            dragItem.Rect.Position = position;
    }

    /// <summary>Called when the player begins to use a tool, by dragging it from its tile or with a click.</summary>
    protected virtual void OnStartDragInternal() { }

    protected virtual void OnDragInternal(Vector2 point) { }

    /// <summary>Called when the player releases a tool that was dragged from its tile. Not called if the drag ends for another reason.</summary>
    protected virtual void OnToolReleased() { }

    /// <summary>Sends the changes that the tool has made. Overrides that make more changes must do so before they call this method.</summary>
    protected virtual async Task OnEndDragInternal()
    {
        using (Lock())
            await CurrentTool!.FlushRequest();
    }

    void BeginDrag(PointerEvent e)
    {
        // The screen is also locked while the changes of the previous tool are being sent.
        if (Locked || e.Pressed?.GetAbove<IProductionItemView>() is not { Tool: { CanDrag: true } tool } view)
            return;
        if (!tool.CanUse)
        {
            view.ViewTransform.Refuse();
            SoundConfig.C.notPossible.PlayOnceInUI();
            return;
        }
        EndDrag();
        _dragView = view;
        ToolPressPosition = e.PressPosition;
        view.ItemImage.Color = Color.White.Fade(.4f);
        if (tool.HideOnDrag && !IsUsedInPanel)
            ShowPanel(false);
        ShowToolPicture(tool);
        StartTool(tool);
        DoDrag(e);
    }

    void DoDrag(PointerEvent e)
    {
        if (!DragActive)
            return;
        MoveToolPicture(e.Position);
        OnDragInternal(e.Position);
    }

    async Task FinishDrag()
    {
        DragActive = false;
        var tool = CurrentTool!;
        try
        {
            await OnEndDragInternal();
        }
        finally
        {
            tool.OnDeactivate();
            // StartTool may have replaced the tool in the meantime. The picture and the panel then belong to the new one.
            if (CurrentTool == tool)
                PutBack();
        }
    }

    void PutBack()
    {
        CurrentTool = null;
        if (_dragView != null)
        {
            _dragView.ItemImage.Color = Color.White;
            _dragView = null;
            if (!StaysHidden)
                ShowPanel(true);
        }
        if (!dragItem.Object.Active)
            return;
        _iconTween?.Kill();
        _iconTween = dragItem.Object.ScaleTo(.1f, .1f).InRealTime().OnEnd(_ => dragItem.Object.Active = false);
    }

    void ShowPanel(bool shown)
    {
        _panelGroup.TakesPointers = shown;
        _panelGroup.FadeTo(shown ? 1 : 0, .12f).InRealTime();
    }
}
