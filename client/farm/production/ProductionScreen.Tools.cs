namespace Corvane.Gui.Farm;

// Follows each use of a tool, from its start until all its changes have been sent. Derived classes can take part in each step.
public abstract partial class ProductionScreen
{
    /// <summary>The hint above the selected building while the player holds a tool but hasn't used it yet.</summary>
    protected static readonly Lkey BeginHere = "Begin here";

    /// <summary>The current use of a tool. Null while all tools are on their tiles.</summary>
    ToolUse? _use;

    /// <summary>Whether the player is using a tool. False as soon as the tool is released.</summary>
    public bool DragActive => _use is { IsReleased: false };

    /// <summary>The tool that the player is using, or null. After its release, it stays set until all its changes have been sent.</summary>
    protected IProductionTool? CurrentTool => _use?.Tool;

    /// <summary>Whether the player has dragged the current tool from its tile, instead of using it with a click.</summary>
    protected bool IsDraggedOut => _use is { Tile: not null };

    /// <summary>The last position to which the tool was dragged, in screen pixels. At first, the pressed point, or zero after a click on its tile.</summary>
    protected Vector2 ToolPosition => _use?.Position ?? default;

    /// <summary>The picture of the tool at the pointer. Always shown for dragged tools; derived classes can also show it for others.</summary>
    protected ToolPicture dragItem { get; } = new();

    /// <summary>Whether the tools are used on parts of the panel itself, so that the panel must stay visible while the player drags a tool.</summary>
    protected virtual bool IsUsedInPanel => false;

    /// <summary>Releases the current tool. Does nothing if the player isn't using one.</summary>
    public void EndDrag()
    {
        if (_use is { IsReleased: false } use)
            EndUse(use).Forget();
    }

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
    protected void StartTool(IProductionTool tool, Vector2 point = default) => StartUse(new(tool, tile: null, point));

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

    /// <summary>Called at the end of each use. Sends the changes that the tool has made, all together. Then the tool returns to its tile.</summary>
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
        StartUse(new(tool, tile, e.PressPosition));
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

    /// <summary>One use of a tool, from its start until all its changes have been sent.</summary>
    /// <param name="tile">The tile from which the player has dragged the tool, or null if the tool is used with a click.</param>
    sealed class ToolUse(IProductionTool tool, IProductionItemView? tile, Vector2 position)
    {
        public IProductionTool Tool => tool;
        public IProductionItemView? Tile => tile;
        public Vector2 Position { get; set; } = position;
        public bool IsReleased { get; set; }
    }
}
