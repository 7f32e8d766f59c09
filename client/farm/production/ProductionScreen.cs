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

    /// <summary>The current use of a tool. Null while all tools are on their tiles.</summary>
    ToolUse? _use;

    protected ProductionScreen()
    {
        panel.Object.Add(_panelGroup);
        panel.Closing = Close;
        Children = [panel, dragItem];
    }

    /// <summary>Whether the player is using a tool. False as soon as the tool is released.</summary>
    public bool DragActive => _use is { IsReleased: false };

    /// <summary>The tool that the player is using, or null. After its release, it stays set until all its changes have been sent.</summary>
    protected IProductionTool? CurrentTool => _use?.Tool;

    /// <summary>Whether the player has dragged the current tool from its tile, instead of using it with a click.</summary>
    protected bool IsDraggedOut => _use is { Tile: not null };

    /// <summary>The last position to which the tool was dragged, in screen pixels. At first, the pressed point, or zero after a click on its tile.</summary>
    protected Vector2 ToolPosition => _use?.Position ?? default;

    protected BottomPanel panel { get; } = new();

    /// <summary>The picture of the tool at the pointer. Always shown for dragged tools; derived classes can also show it for others.</summary>
    protected ToolPicture dragItem { get; } = new();

    /// <summary>Whether the tools are used on parts of the panel itself, so that the panel must stay visible while the player drags a tool.</summary>
    protected virtual bool IsUsedInPanel => false;

    /// <summary>Whether the panel stays hidden after a tool was used, because the screen is about to close.</summary>
    protected virtual bool StaysHidden => IsLeaving;

    /// <summary>Whether the panel is visible. It is hidden while the player drags a tool over the world.</summary>
    protected bool IsPanelShown => _panelGroup.TakesPointers;

    /// <summary>Releases the current tool. Does nothing if the player isn't using one.</summary>
    public void EndDrag()
    {
        if (_use is { IsReleased: false } use)
            EndUse(use).Forget();
    }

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

    /// <summary>Lets the player drag tools out of a list.</summary>
    protected void ListenTo(HorizontalScrollRectEx list)
    {
        list.OnBeginItemDrag = BeginDrag;
        list.OnItemDrag = e => DoDrag(e.Position);
        list.OnEndItemDrag = e =>
        {
            // The pointer may have moved since the last frame.
            DoDrag(e.Position);
            if (DragActive)
                OnToolReleased();
            EndDrag();
        };
    }

    /// <summary>Starts using a tool with a click, or with a press at this point. The caller must call <see cref="EndDrag"/> afterwards.</summary>
    protected void StartTool(IProductionTool tool, Vector2 point = default) => StartUse(new(tool) { Position = point });

    /// <summary>Moves the current tool to a point of the screen. Does nothing if the player isn't using one.</summary>
    protected void DoDrag(Vector2 point)
    {
        if (_use is not { IsReleased: false } use)
            return;
        dragItem.MoveTo(point);
        OnDragInternal(point);
        use.Position = point;
    }

    /// <summary>Called when the player begins to use a tool, by dragging it from its tile or with a click.</summary>
    protected virtual void OnStartDragInternal() { }

    /// <summary>Called for each movement of the tool, from <see cref="ToolPosition"/> to this point.</summary>
    protected virtual void OnDragInternal(Vector2 point) { }

    /// <summary>Called when the player releases a tool that was dragged from its tile. Not called if the drag ends for another reason.</summary>
    protected virtual void OnToolReleased() { }

    /// <summary>Sends the changes that the tool has made.</summary>
    /// <remarks>Overrides can make more changes before they call this method. They must lock the screen meanwhile, so that no other tool starts.</remarks>
    protected virtual async Task OnEndDragInternal()
    {
        using (Lock())
            await CurrentTool!.FlushRequest();
    }

    void BeginDrag(PointerEvent e)
    {
        // The screen is also locked while the changes of the previous tool are being sent.
        if (Locked || e.Pressed?.GetAbove<IProductionItemView>() is not { Tool: { CanDrag: true } tool } tile)
            return;
        if (!tool.CanUse)
        {
            tile.ViewTransform.Refuse();
            SoundConfig.C.notPossible.PlayOnceInUI();
            return;
        }
        StartUse(new(tool) { Tile = tile, Position = e.PressPosition });
        DoDrag(e.Position);
    }

    /// <summary>Starts using a tool. The previous one first returns to its tile, even if its changes are still being sent.</summary>
    void StartUse(ToolUse use)
    {
        EndDrag();
        PutBack();
        if (use.Tile != null)
        {
            use.Tile.ItemImage.Color = Color.White.Fade(.4f);
            if (use.Tool.HideOnDrag && !IsUsedInPanel)
                ShowPanel(false);
            dragItem.Show(use.Tool);
        }
        _use = use;
        use.Tool.OnActivate();
        OnStartDragInternal();
    }

    /// <summary>Releases a tool, sends its changes, and then returns it to its tile.</summary>
    async Task EndUse(ToolUse use)
    {
        use.IsReleased = true;
        try
        {
            await OnEndDragInternal();
        }
        finally
        {
            use.Tool.OnDeactivate();
            // If another tool has started in the meantime, this one is already back on its tile.
            if (_use == use)
                PutBack();
        }
    }

    /// <summary>Returns the current tool to its tile, if there is one, and shows the panel again.</summary>
    void PutBack()
    {
        if (Utils.Take(ref _use) is not { } use)
            return;
        dragItem.Hide();
        if (use.Tile == null)
            return;
        use.Tile.ItemImage.Color = Color.White;
        if (!StaysHidden)
            ShowPanel(true);
    }

    void ShowPanel(bool shown)
    {
        _panelGroup.TakesPointers = shown;
        _panelGroup.FadeTo(shown ? 1 : 0, .12f).InRealTime();
    }

    /// <summary>One use of a tool, from its start until all its changes have been sent.</summary>
    sealed class ToolUse(IProductionTool tool)
    {
        public IProductionTool Tool => tool;

        /// <summary>The tile from which the player has dragged the tool, or null if the tool is used with a click.</summary>
        public IProductionItemView? Tile { get; init; }

        /// <inheritdoc cref="ToolPosition"/>
        public Vector2 Position { get; set; }

        public bool IsReleased { get; set; }
    }
}
