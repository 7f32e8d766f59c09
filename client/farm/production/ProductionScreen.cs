using Corvane.Kit;

namespace Corvane.Gui.Farm;

/// <summary>
/// A panel with tools at the bottom. A tool is dragged out of it and over things; what it did to all of them is sent when
/// it is let go.
/// </summary>
public abstract class ProductionScreen : UIScreen, IPointerDragBegin, IPointerDrag, IPointerDragEnd
{
    /// <summary>Over the selected building, when a tool has passed it by.</summary>
    protected static readonly Lkey BeginHere = "Begin here";

    readonly CanvasGroup _panelGroup = new();
    readonly Image _dragIcon = new() { KeepsAspect = true, TakesPointers = false, Rect = { Anchor = Anchor.Fill, Margins = 0 } };
    IProductionItemView? _dragView;
    Tween? _iconTween, _swing;

    protected ProductionScreen()
    {
        panel.Object.Add(_panelGroup);
        panel.Closing = Close;
        dragItem.Object.AddChild(_dragIcon);
        Children = [panel, dragItem];
    }

    /// <summary>The player has a tool in the hand.</summary>
    public bool DragActive { get; private set; }

    /// <summary>Stays the same from the moment it is taken until all that it did is sent.</summary>
    protected IProductionTool? CurrentTool { get; private set; }

    protected BottomPanel panel { get; } = new();

    /// <summary>Follows the pointer.</summary>
    protected Panel dragItem { get; } = new() { With = [new Canvas { SortingOrder = CanvasOrder.InHand }], Rect = { Size = new(130) }, Object = { Active = false } };

    /// <summary>The tool was dragged out of the panel, and wasn't only clicked.</summary>
    protected bool IsDraggedOut => _dragView != null;

    /// <summary>Where the pointer went down on the tool. The first move after that may already lie far away.</summary>
    protected Vector2 TakenAt { get; private set; }

    /// <summary>The tools work on parts of the panel itself, which never hides then.</summary>
    protected virtual bool IsUsedInPanel => false;

    /// <summary>The panel made room for a tool and would come back only to slide away.</summary>
    protected virtual bool StaysHidden => IsLeaving;

    /// <summary>Where the pointer was when it last moved over the panel, pressed.</summary>
    protected Vector2 lastGatherDragPoint { get; private set; }

    /// <summary>Lets the tool go.</summary>
    public void EndDrag()
    {
        if (DragActive)
            FinishDrag().Forget();
    }

    void IPointerDragBegin.OnPointerDragBegin(PointerEvent e) => lastGatherDragPoint = e.PressPosition;

    void IPointerDrag.OnPointerDrag(PointerEvent e)
    {
        CollectReadyItem(e.Position);
        lastGatherDragPoint = e.Position;
    }

    void IPointerDragEnd.OnPointerDragEnd(PointerEvent e)
    {
        CollectReadyItem(e.Position);
        OnEndGather();
    }

    protected internal override Task OnOpen()
    {
        ShowPanel(true);
        return base.OnOpen();
    }

    /// <summary>Something had come over it while a tool was out: mostly the question what to do about a thing that is missing.</summary>
    protected internal override Task OnActivate(bool push)
    {
        if (!push && !_panelGroup.TakesPointers)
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

    protected override void Arrange() => panel.Object.Scale = new(FitWidth(panel.Rect.Size.X + 40));

    /// <summary>Lets tools be dragged out of a list.</summary>
    protected void ListenTo(HorizontalScrollRectEx list)
    {
        list.OnBeginItemDrag = BeginDrag;
        list.OnItemDrag = DoDrag;
        list.OnEndItemDrag = e =>
        {
            // The last frame may have been a while ago.
            DoDrag(e);
            if (DragActive)
                OnLetGo();
            EndDrag();
        };
    }

    /// <summary>The panel is seen at that point of the screen.</summary>
    protected bool HasPanelAt(Vector2 point) => _panelGroup.TakesPointers && panel.Rect.ContainsScreen(point);

    /// <summary>Takes a tool in the hand, for as long as <see cref="EndDrag"/> isn't called.</summary>
    protected void StartTool(IProductionTool tool)
    {
        EndDrag();
        (CurrentTool, DragActive) = (tool, true);
        tool.OnActivate();
        OnStartDragInternal();
    }

    /// <summary>The player sees what they sweep, until the tool is let go.</summary>
    protected void ShowInHand(IProductionTool tool)
    {
        _dragIcon.Sprite = App.Assets.Get<Sprite>(tool.Icon);
        dragItem.Object.Active = true;
        _iconTween?.Kill();
        _iconTween = dragItem.Pop();
    }

    /// <summary>The tool in the hand does its work.</summary>
    protected void SwingInHand()
    {
        _swing?.Kill();
        _swing = _dragIcon.Animate(0, MathF.PI, .22f, swing => _dragIcon.Object.Angles = new(0, 0, 40 * MathF.Sin(swing)), Ease.OutQuad).InRealTime();
    }

    /// <param name="point">Of the screen.</param>
    protected void MoveHand(Vector2 point)
    {
        if (Rect.FromScreen(point, out var place))
            dragItem.Rect.Position = place;
    }

    protected virtual void OnStartDragInternal() { }

    /// <summary>The tool is over that point of the screen.</summary>
    protected virtual void OnDragInternal(Vector2 point) { }

    /// <summary>The player lets the tool go where it is, so it doesn't end for another reason.</summary>
    protected virtual void OnLetGo() { }

    /// <summary>Sends what the tool did. Overrides do so first.</summary>
    protected virtual async Task OnEndDragInternal()
    {
        using (Lock())
            await CurrentTool!.FlushRequest();
    }

    /// <summary>The pointer sweeps over the panel itself, from <see cref="lastGatherDragPoint"/> to this point.</summary>
    protected virtual void CollectReadyItem(Vector2 point) { }

    /// <summary>Such a sweep has ended.</summary>
    protected virtual void OnEndGather() { }

    void BeginDrag(PointerEvent e)
    {
        if (Locked || e.Pressed?.GetAbove<IProductionItemView>() is not { Tool: { CanDrag: true } tool } view)
            return;
        if (!tool.CanUse)
        {
            view.ViewTransform.Refuse();
            SoundConfig.C.notPossible.PlayOnceInUI();
            return;
        }
        EndDrag();
        (_dragView, TakenAt) = (view, e.PressPosition);
        view.ItemImage.Color = Color.White.Fade(.4f);
        if (tool.HideOnDrag && !IsUsedInPanel)
            ShowPanel(false);
        ShowInHand(tool);
        StartTool(tool);
        DoDrag(e);
    }

    void DoDrag(PointerEvent e)
    {
        if (!DragActive)
            return;
        MoveHand(e.Position);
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
            // The next one may be in the hand already.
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
