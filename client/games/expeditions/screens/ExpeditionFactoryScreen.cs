using Corvane.Games;
using Corvane.Gui.Farm;
using Corvane.Gui.Shell;
using Corvane.World;

namespace Corvane.Gui.Games;

/// <summary>A workshop on an expedition. The player drags its recipe into a queue and collects the finished products.</summary>
public sealed class ExpeditionFactoryScreen : ProductionScreen, IScreenSetup<ExpeditionFactoryScreen.Data>
{
    const float Width = 1716, Height = 428, StreamWidth = 4 * CraftSlotView.Width, StreamHeight = 216;

    /// <summary>The distances of the recipe and the stream from the sides and from the top of the panel, in UI units.</summary>
    const float Side = 26, Top = 44;

    static readonly Lkey QueueFull = new("ExpeditionFactoryScreen.QueueFull", "No free place in the queue"), DragHere = "Drag it here";

    /// <summary>The slots of the queue, from right to left.</summary>
    readonly SimpleList<CraftSlotView, CraftSlotView.Data> _slots;

    readonly ShapeImage _dropZone = new StreamShape().Drawn();

    /// <summary>A hand with some words below the next free slot. It shows where to drag the recipe.</summary>
    readonly Row _hand = new() { Gap = 6, Align = new(0, .5f), Padding = new(8, 0, 0, 0) };

    readonly ExpeditionProductionItemTooltip _recipeTooltip = new();

    /// <summary>The energy counter, shown if the workshop makes energy.</summary>
    readonly ExpeditionEnergyCount _energyCount = new() { Rect = { Anchor = Anchor.TopLeft } };
    Timer? _timer;
    Data? _data;
    EntityPanelTool? _panelTool;
    bool _canStart;
    Vector2 _dropPoint;

    public ExpeditionFactoryScreen()
    {
        var recipes = new HorizontalScrollRectEx { Horizontal = false };
        recipes.Add(Recipe);
        recipes.Content = Recipe.Rect;
        ListenTo(recipes);
        Recipe.Clicked = () => Start().Forget();
        Recipe.Pointed = ShowProduct;
        _slots = new(() => new CraftSlotView(this)) { container = new Row { Reversed = true, Align = new(1) } };
        var words = Lettering.Plain("", 30).Localized(DragHere);
        words.Wraps = true;
        words.MinFontSize = 22;
        words.Align = new(0, .5f);
        _hand.Add(Icons.Image("handUp", 92), words.Sized(CraftSlotView.Width - 124, 80));
        var queue = new Panel
        {
            Children =
            [
                _dropZone.Sized(height: StreamHeight).In(Anchor.FillTop),
                _slots.container.In(Anchor.Fill),
                _hand.Sized(CraftSlotView.Width, 88).In(Anchor.BottomRight)
            ]
        };
        panel.Rect.Size = new(Width, Height);
        panel.Content.Add(
            recipes.Sized(CraftRecipeView.Width, CraftRecipeView.Height).In(Anchor.TopLeft, new(Side, Top, 0, 0)),
            queue.Sized(StreamWidth, CraftSlotView.Height).In(Anchor.TopRight, new(0, Top, Side, 0)),
            _recipeTooltip.In(Anchor.TopLeft, new(136, 130, 0, 0)));
        Object.AddChild(_energyCount);
        SubscribeWhenActive(OnRefresh).To<Expeditions>().To<Inventory>();
    }

    public sealed record Data(ExpeditionEntityBehaviour Entity, ENodeNeedResourcesBehaviour NodeBehaviour);

    public override ScreenControlMode screenControlMode => ScreenControlMode.None;

    /// <summary>The recipe. A click on it, or dragging it into the queue, starts to make one product.</summary>
    public CraftRecipeView Recipe { get; } = new();

    public IEnumerable<CraftSlotView> Slots => _slots.Elements;

    protected override bool IsUsedInPanel => true;

    public Task Setup(Data data)
    {
        _data = data;
        panel.Board.Localized(data.Entity.Data.caption);
        WorldController.Instance!.KeepInSight(data.Entity, .53f);
        OnRefresh();
        return Task.CompletedTask;
    }

    public void TryCollectItems()
    {
        if (_data?.NodeBehaviour.Progress is { finishTime: { IsNull: false, Passed: true } })
            CollectItems(ENodeNeedResourcesBehaviour.NoSpeedup).Forget();
    }

    /// <summary>Finishes the current product immediately.</summary>
    public void TrySpeedup(int cash) => CollectItems(cash).Forget();

    protected internal override Task OnActivate(bool push)
    {
        if (_data is { Entity: var building })
            _panelTool = EntityPanelTool.Start(building, this);
        return base.OnActivate(push);
    }

    protected internal override Task OnDeactivate(bool pop)
    {
        _panelTool?.Stop();
        return base.OnDeactivate(pop);
    }

    protected internal override Task OnClose()
    {
        _timer?.Stop();
        _data = null;
        return base.OnClose();
    }

    protected override void Arrange()
    {
        base.Arrange();
        _energyCount.Rect.Position = ExpeditionUIRoot.EnergyPosition;
    }

    protected override void OnDragInternal(Vector2 point) => _dropPoint = point;

    protected override async Task OnEndDragInternal()
    {
        await base.OnEndDragInternal();
        // Not awaited: the drag must end before the player is asked for missing resources.
        if (_dropZone.Rect.ContainsScreen(_dropPoint))
            Start().Forget();
    }

    void OnRefresh()
    {
        _timer?.Stop();
        if (_data is not { NodeBehaviour: { } node })
            return;
        Recipe.Show(node);
        _energyCount.Object.Active = _energyCount.IsTarget(node.GetRewardsStack());
        CraftSlotView.Data[] slots = [.. GetSlots(node)];
        _slots.SetData(slots);
        int free = Array.FindIndex(slots, slot => slot.IsFree);
        _canStart = free >= 0;
        _hand.Object.Active = _canStart;
        if (_canStart)
            _hand.Rect.Margins = new(0, 0, free * CraftSlotView.Width, 0);
        var running = Array.Find(slots, slot => slot.IsRunning);
        if (running.IsRunning)
            _timer = Timer.SetTimeout(OnRefresh, running.FinishTime);
    }

    /// <summary>Returns the slots of the queue from right to left: finished products, the current one, waiting ones and free slots.</summary>
    static IEnumerable<CraftSlotView.Data> GetSlots(ENodeNeedResourcesBehaviour node)
    {
        var product = node.GetRewardsStack();
        int ready = node.GetReadySlotsCount(), paid = node.GetPaidSlotsCount();
        // All finished products are shown in one slot, but each of them still occupies its place in the queue.
        int usedPlaces = ready;
        if (ready > 0)
            yield return new(product, Ready: ready);
        if (paid > ready)
        {
            yield return new(product, node.NextFinish, node.CurrentStep.duration);
            usedPlaces++;
        }
        for (; usedPlaces < node.ShowSlotsCount; usedPlaces++)
            yield return new(usedPlaces < paid ? product : default);
    }

    void ShowProduct(bool isPointed)
    {
        if (isPointed && _data != null)
            _recipeTooltip.Show(_data.NodeBehaviour.GetRewardsStack());
        else
            _recipeTooltip.Hide();
    }

    async Task Start()
    {
        if (Locked || _data is not { NodeBehaviour: var node })
            return;
        if (!_canStart)
        {
            await MessageBoxPopup.ShowMessage(QueueFull);
            return;
        }
        using (Lock())
            await new ExpeditionCraftProductionTool(node).Apply();
    }

    /// <param name="cash">The price for finishing the current product immediately, or <see cref="ENodeNeedResourcesBehaviour.NoSpeedup"/>.</param>
    async Task CollectItems(int cash)
    {
        if (Locked || _data is not { } data)
            return;
        // The screen isn't locked here, because the player may be asked to confirm the payment. The node ignores a second click.
        var items = await data.NodeBehaviour.CompleteNode(null, cash, needFinishTimer: true);
        if (items == null)
            return;
        if (data.NodeBehaviour.Progress == null)
        {
            // The workshop has made all its products, so the player sees the rewards on the map.
            Close();
            if (data.Entity.Alive() != null)
                DropSystem.Drop(items, data.Entity.Object.WorldPosition, waitDelay: ENodeNeedResourcesBehaviour.DropDelay);
            return;
        }
        DropSystem.Drop(items, _dropZone.Rect.ScreenAt(.88f, .5f), this);
        OnRefresh();
    }
}
