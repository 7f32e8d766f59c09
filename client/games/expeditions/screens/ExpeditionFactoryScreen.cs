using Corvane.Games;
using Corvane.Gui.Farm;
using Corvane.Gui.Shell;
using Corvane.World;

namespace Corvane.Gui.Games;

/// <summary>A workshop on an expedition. The player drags its recipe into a queue and collects the finished products.</summary>
public sealed class ExpeditionFactoryScreen : ProductionScreen, IScreenSetup<ExpeditionFactoryScreen.Data>
{
    static readonly Lkey QueueFull = new("ExpeditionFactoryScreen.QueueFull", "No free place in the queue"), DragHere = "Drag it here";

    readonly CraftQueueView _queue;
    readonly ExpeditionProductionItemTooltip _recipeTooltip = new();

    /// <summary>The energy counter, shown if the workshop makes energy.</summary>
    readonly ExpeditionEnergyCount _energyCount = new() { Rect = { Anchor = Anchor.TopLeft } };

    /// <summary>Refreshes the screen when the current product is finished.</summary>
    Timer? _timer;

    /// <summary>The workshop, or null while the screen is closed.</summary>
    Data? _data;

    /// <summary>Outlines the workshop, and handles clicks beside the panel.</summary>
    EntityPanelTool? _panelTool;

    public ExpeditionFactoryScreen()
    {
        // There is only one recipe, but the player drags it out as from a list.
        var recipes = new HorizontalScrollRectEx { Horizontal = false, Children = [Recipe], Content = Recipe.Rect };
        ListenTo(recipes);
        Recipe.Clicked = () => Start().Forget();
        Recipe.Pointed = ShowProduct;
        _queue = new(this, DragHere);
        const float side = 26, top = 44;
        panel.Rect.Size = new(1716, 428);
        panel.Content.Add(
            recipes.Sized(CraftRecipeView.Width, CraftRecipeView.Height).In(Anchor.TopLeft, new(side, top, 0, 0)),
            _queue.In(Anchor.TopRight, new(0, top, side, 0)),
            // Above the product's picture in the recipe.
            _recipeTooltip.In(Anchor.TopLeft, new(136, 130, 0, 0)));
        Object.AddChild(_energyCount);
        SubscribeWhenActive(OnRefresh).To<Expeditions>().To<Inventory>();
    }

    public sealed record Data(ExpeditionEntityBehaviour Entity, ENodeNeedResourcesBehaviour NodeBehaviour);

    public override ScreenControlMode screenControlMode => ScreenControlMode.None;

    /// <summary>The recipe. A click on it, or dragging it into the queue, starts to make one product.</summary>
    public CraftRecipeView Recipe { get; } = new();

    public IEnumerable<CraftSlotView> Slots => _queue.Slots;

    protected override bool IsUsedInPanel => true;

    ENodeNeedResourcesBehaviour? Node => _data?.NodeBehaviour;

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
        if (Node?.Progress is { finishTime: { IsNull: false, Passed: true } })
            CollectItems(node => node.Collect(entity: null)).Forget();
    }

    /// <summary>Finishes the current product immediately, for diamonds, and collects it.</summary>
    public void TrySpeedup(int cash) => CollectItems(node => node.Speedup(entity: null, cash)).Forget();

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
        if (_queue.DropZone.ContainsScreen(ToolPosition))
            Start().Forget();
    }

    void OnRefresh()
    {
        if (Node is not { } node)
            return;
        var nextFinish = node.NextFinish;
        Timer.SetTimeout(ref _timer, OnRefresh, nextFinish.IsNull ? null : nextFinish);
        Recipe.Show(node);
        _energyCount.Object.Active = _energyCount.IsTarget(node.GetRewardsStack());
        _queue.Show(node);
    }

    void ShowProduct(bool isPointed)
    {
        if (isPointed && Node is { } node)
            _recipeTooltip.Show(node.GetRewardsStack());
        else
            _recipeTooltip.Hide();
    }

    async Task Start()
    {
        if (Locked || Node is not { } node)
            return;
        if (!_queue.CanStart)
        {
            await MessageBoxPopup.ShowMessage(QueueFull);
            return;
        }
        using var locked = Lock();
        await new ExpeditionCraftProductionTool(node).Apply();
    }

    /// <summary>Collects products and shows them. If the workshop can't make any more, the screen closes, and the products appear on the map.</summary>
    /// <param name="collect">Gets the products from the node, or null if no request was sent. Passes no entity, because this screen shows the products.</param>
    async Task CollectItems(Func<ENodeNeedResourcesBehaviour, Task<List<ItemStack>?>> collect)
    {
        if (Locked || _data is not { Entity: var workshop, NodeBehaviour: var node })
            return;
        // The screen isn't locked here, because the player may be asked to confirm the payment. The node ignores a second click.
        var products = await collect(node);
        if (products == null)
            return;
        bool canMakeMore = node.Progress != null;
        if (canMakeMore)
        {
            // The finished products are in the first slot, at the right end of the queue.
            DropSystem.Drop(products, _queue.DropZone.ScreenAt(.88f, .5f), this);
            OnRefresh();
            return;
        }
        Close();
        if (workshop.Alive() != null)
            DropSystem.Drop(products, workshop.Object.WorldPosition, waitDelay: ENodeNeedResourcesBehaviour.DropDelay);
    }
}
