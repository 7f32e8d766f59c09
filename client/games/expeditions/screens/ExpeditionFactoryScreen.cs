using Corvane.Games;
using Corvane.Gui.Farm;
using Corvane.Gui.Shell;
using Corvane.Kit;
using Corvane.Modules;
using Corvane.World;

namespace Corvane.Gui.Games;

/// <summary>A workshop on an expedition. The player drags its recipe into a queue and collects the finished products.</summary>
public sealed class ExpeditionFactoryScreen : ProductionScreen, IScreenSetup<ExpeditionFactoryScreen.Data>
{
    const float Width = 1716, Height = 428, StreamLeft = 482, StreamTop = 44, StreamWidth = 1180, StreamHeight = 216;

    static readonly Lkey QueueFull = new("ExpeditionFactoryScreen.QueueFull", "No free place in the queue"), DragHere = "Drag it here";

    readonly CraftRecipeView _recipe = new();
    readonly SimpleList<CraftSlotView, CraftSlotView.Data> _slots;
    readonly Panel _dropZone = new() { With = [new ShapeImage { Shape = new StreamShape(), TakesPointers = false }] };
    readonly Panel _hand = new();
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
        recipes.Add(_recipe);
        recipes.Content = _recipe.Rect;
        ListenTo(recipes);
        _recipe.Clicked = () => Start().Forget();
        _recipe.Pointed = ShowProduct;
        _slots = new(() => new CraftSlotView(this)) { container = new Panel() };
        var words = Lettering.Plain("", 30).Localized(DragHere);
        (words.Wraps, words.MinFontSize, words.Align) = (true, 22, new(0, .5f));
        _hand.Add(Icons.Image("handUp", 92).Around(54, 44), words.At(106, 4, CraftSlotView.Width - 124, 80));
        panel.Rect.Size = new(Width, Height);
        panel.Content.Add(
            recipes.At(26, 44, CraftRecipeView.Width, CraftRecipeView.Height),
            _dropZone.At(StreamLeft, StreamTop, StreamWidth, StreamHeight),
            _slots.container.At(StreamLeft, StreamTop, StreamWidth, CraftSlotView.Height),
            _hand,
            _recipeTooltip.At(136, 130));
        Object.AddChild(_energyCount);
        SubscribeWhenActive(OnRefresh).To<Expeditions>().To<Inventory>();
    }

    /// <param name="Entity">The building.</param>
    /// <param name="NodeBehaviour">The node with the recipe.</param>
    public sealed record Data(ExpeditionEntityBehaviour Entity, ENodeNeedResourcesBehaviour NodeBehaviour);

    public override ScreenControlMode screenControlMode => ScreenControlMode.None;

    /// <summary>The recipe. A click on it, or dragging it into the queue, starts to make one product.</summary>
    public UIComponent Recipe => _recipe;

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

    /// <summary>Collects the finished products, if there are any.</summary>
    public void TryCollectItems()
    {
        if (_data?.NodeBehaviour.Progress is { finishTime: { IsNull: false, Passed: true } })
            CollectItems(-1).Forget();
    }

    /// <summary>Finishes the current product immediately.</summary>
    /// <param name="cash">The price in diamonds that the player has seen.</param>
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
        _recipe.Show(node);
        _energyCount.Object.Active = _energyCount.IsTarget(node.GetRewardsStack());
        CraftSlotView.Data[] slots = [.. GetSlots(node)];
        _slots.SetData(slots);
        int free = Array.FindIndex(slots, slot => slot.IsFree);
        _canStart = free >= 0;
        _hand.Object.Active = _canStart;
        for (int i = 0; i < slots.Length; i++)
            _slots.GetElement(i).At(StreamWidth - (i + 1) * CraftSlotView.Width, 0);
        if (_canStart)
            _hand.At(StreamLeft + StreamWidth - (free + 1) * CraftSlotView.Width, StreamTop + CraftSlotView.Height - 88, CraftSlotView.Width, 88);
        if (Array.Find(slots, slot => !slot.FinishTime.IsNull) is { FinishTime: { IsNull: false } next })
            _timer = Timer.SetTimeout(OnRefresh, next);
    }

    /// <summary>Returns the slots of the queue from right to left: finished products, the current one, waiting ones and free slots.</summary>
    static IEnumerable<CraftSlotView.Data> GetSlots(ENodeNeedResourcesBehaviour node)
    {
        var product = node.GetRewardsStack();
        int listed = 0, paid = node.Progress is { finishTime.IsNull: false } work ? work.craftQueueLength + 1 : 0, ready = node.GetReadySlotsCount();
        if (ready > 0)
            yield return new(product, Ready: ready);
        listed += ready;
        if (paid > ready)
        {
            yield return new(product, node.NextFinish, node.CurrentStep.duration);
            listed++;
        }
        for (; listed < node.ShowSlotsCount; listed++)
            yield return new(listed < paid ? product : default);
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

    async Task CollectItems(int cash)
    {
        if (Locked || _data is not { } data)
            return;
        // The screen isn't locked here, because the player may be asked to confirm the payment.
        if (await data.NodeBehaviour.CompleteNode(null, cash, needFinishTimer: true) is not { } items)
            return;
        if (data.NodeBehaviour.Progress == null)
        {
            Close();
            if (data.Entity.Alive() != null)
                DropSystem.Drop(items, data.Entity.Object.WorldPosition, waitDelay: 2);
            return;
        }
        DropSystem.Drop(items, _dropZone.Rect.ScreenAt(.88f, .5f), this);
        OnRefresh();
    }
}
