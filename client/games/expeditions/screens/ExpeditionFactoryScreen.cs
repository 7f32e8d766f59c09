using Corvane.Games;
using Corvane.Gui.Farm;
using Corvane.Gui.Shell;
using Corvane.World;

namespace Corvane.Gui.Games;

/// <summary>A workshop on an expedition. The player drags its recipe into a queue and collects the finished products.</summary>
public sealed class ExpeditionFactoryScreen : ProductionScreen, IScreenSetup<ExpeditionFactoryScreen.Data>
{
    /// <summary>The distances of the recipe and the queue from the sides and from the top of the panel, in UI units.</summary>
    const float Side = 26, Top = 44;

    static readonly Lkey QueueFull = new("ExpeditionFactoryScreen.QueueFull", "No free place in the queue"), DragHere = "Drag it here";

    /// <summary>The slots of the queue, from right to left.</summary>
    readonly SimpleList<CraftSlotView, CraftSlotView.Data> _slots;

    readonly ShapeImage _dropZone = new StreamShape().Drawn();

    /// <summary>A hand with some words below the next free slot. It shows where to drag the recipe.</summary>
    readonly Row _hand = CreateHand();

    readonly ExpeditionProductionItemTooltip _recipeTooltip = new();

    /// <summary>The energy counter, shown if the workshop makes energy.</summary>
    readonly ExpeditionEnergyCount _energyCount = new() { Rect = { Anchor = Anchor.TopLeft } };
    Timer? _timer;
    Data? _data;
    EntityPanelTool? _panelTool;
    bool _canStart;

    public ExpeditionFactoryScreen()
    {
        var recipes = new HorizontalScrollRectEx { Horizontal = false, Children = [Recipe], Content = Recipe.Rect };
        ListenTo(recipes);
        Recipe.Clicked = () => Start().Forget();
        Recipe.Pointed = ShowProduct;
        _slots = new(() => new CraftSlotView(this)) { container = new Row { Reversed = true, Align = new(1) } };
        var queue = new Panel
        {
            Children = [_dropZone.Sized(height: 216).In(Anchor.FillTop), _slots.container.In(Anchor.Fill), _hand.In(Anchor.BottomRight)]
        };
        panel.Rect.Size = new(1716, 428);
        panel.Content.Add(
            recipes.Sized(CraftRecipeView.Width, CraftRecipeView.Height).In(Anchor.TopLeft, new(Side, Top, 0, 0)),
            queue.Sized(4 * CraftSlotView.Width, CraftSlotView.Height).In(Anchor.TopRight, new(0, Top, Side, 0)),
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
        // A little above the panel, because the lower part of the workshop must be visible, too.
        WorldController.Instance!.KeepInSight(data.Entity, lowest: .53f);
        OnRefresh();
        return Task.CompletedTask;
    }

    public void TryCollectItems()
    {
        if (_data?.NodeBehaviour.Progress is { finishTime: { IsNull: false, Passed: true } })
            CollectItems().Forget();
    }

    /// <summary>Finishes the current product immediately, for diamonds.</summary>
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

    protected override async Task OnEndDragInternal()
    {
        await base.OnEndDragInternal();
        // Not awaited: the drag must end before the player is asked for missing resources.
        if (_dropZone.Rect.ContainsScreen(ToolPosition))
            Start().Forget();
    }

    void OnRefresh()
    {
        if (_data is not { NodeBehaviour: { } node })
            return;
        Recipe.Show(node);
        _energyCount.Object.Active = _energyCount.IsTarget(node.GetRewardsStack());
        CraftSlotView.Data[] slots = [.. GetSlots(node)];
        _slots.SetData(slots);
        int free = Array.FindIndex(slots, slot => slot.State == CraftSlotView.State.Free);
        _canStart = free >= 0;
        _hand.Object.Active = _canStart;
        if (_canStart)
            _hand.Rect.Margins = new(0, 0, free * CraftSlotView.Width, 0);
        var running = Array.Find(slots, slot => slot.State == CraftSlotView.State.Running);
        Timer.SetTimeout(ref _timer, OnRefresh, running.FinishTime.IsNull ? null : running.FinishTime);
    }

    static Row CreateHand()
    {
        var words = Lettering.Plain("", 30).Localized(DragHere).LeftAligned(smallest: 22);
        var hand = new Row { Gap = 6, Align = new(0, .5f), Padding = new(8, 0, 0, 0) };
        hand.Add(Icons.Image("handUp", 92), words.Sized(CraftSlotView.Width - 124, 80));
        return hand.Sized(CraftSlotView.Width, 88);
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
            await MessageBoxPopup.ShowMessage(QueueFull);
        else
            using (Lock())
                await new ExpeditionCraftProductionTool(node).Apply();
    }

    /// <summary>Collects all finished products. If the workshop can't make any more, the screen closes, and the products appear on the map.</summary>
    /// <param name="cash">The price for finishing the current product immediately, or null to let it continue.</param>
    async Task CollectItems(int? cash = null)
    {
        if (Locked || _data is not { } data)
            return;
        // The screen isn't locked here, because the player may be asked to confirm the payment. The node ignores a second click.
        var items = await data.NodeBehaviour.Collect(entity: null, cash);
        if (items == null)
            return;
        if (data.NodeBehaviour.Progress == null)
        {
            Close();
            if (data.Entity.Alive() is { } workshop)
                DropSystem.Drop(items, workshop.Object.WorldPosition, waitDelay: ENodeNeedResourcesBehaviour.DropDelay);
            return;
        }
        // The finished products are in the first slot, at the right end of the queue.
        DropSystem.Drop(items, _dropZone.Rect.ScreenAt(.88f, .5f), this);
        OnRefresh();
    }
}
