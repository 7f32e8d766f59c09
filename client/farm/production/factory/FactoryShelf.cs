using Corvane.Events;

namespace Corvane.Gui.Farm;

/// <summary>The shelf with the finished products of a factory. The player takes them with a click or by dragging over them.</summary>
/// <remarks>Taken products fly to the barn at once. The request for them follows shortly after the last click, or when the screen calls Send.</remarks>
sealed class FactoryShelf : UIComponent
{
    const float Width = 578;

    readonly FactoryScreen _screen;
    readonly SimpleList<FactoryReadyItemView, ReadyProductionItem> _slots;
    readonly TakenGoods _itemsToCollect;

    /// <param name="sent">Called when a request that collects products has completed or failed, if the panel is the top screen then.</param>
    public FactoryShelf(FactoryScreen screen, Action sent)
    {
        _screen = screen;
        _itemsToCollect = new(screen, CollectRecipes) { Sent = sent };
        _slots = new(() => new FactoryReadyItemView { Clicked = TakeClicked, Rect = { Grow = 1 } }) { container = new Row { Stretches = true } };
        Rect.Size = new(Width, 152);
        With = [new ShapeImage { Shape = new WellShape(Color.Hex(0xF4DDB2), Palette.Biscuit, 24) }];
        // The products stand in front of the board.
        Children =
        [
            new BlockShape(Palette.Wood, 10, 9).Drawn().Sized(height: 34).In(Anchor.FillBottom, new(-8, 0, -8, 10)),
            _slots.container.In(Anchor.Fill, new(16, 16, 16, 28))
        ];
    }

    /// <summary>The slots of the shelf, including free ones.</summary>
    public IEnumerable<FactoryReadyItemView> Slots => _slots.Elements;

    public float SlotWidth => Width / _slots.itemsCount;

    /// <summary>The slot with the newest product, or null if the shelf is empty.</summary>
    public FactoryReadyItemView? Newest => Host.Ready > 0 ? _slots.GetElement(Host.Ready - 1) : null;

    /// <summary>The layer with the pictures of products that fly from the machine to the shelf. It must be in front of both.</summary>
    public Panel Flights { get; } = new() { Rect = { IgnoresLayout = true } };

    RecipeHostFactory Host => _screen.Entity.Recipes!;

    /// <summary>Shows the finished products, except for those that the player has just taken or that are still flying to the shelf.</summary>
    /// <param name="goods">The products in the slots. Free slots are null.</param>
    public void Refresh(IdRecipeData?[] goods)
    {
        // The newest product is the one that is flying. Its slot changes when the player takes others.
        int? arriving = Flights.Object.Children.Count > 0 ? Host.Ready - 1 : null;
        bool IsHidden(int slot) => slot == arriving || _itemsToCollect.Contains(slot);
        _slots.SetData(goods.Select((entry, slot) => new ReadyProductionItem(entry?.recipeData, slot, IsHidden(slot))));
    }

    /// <summary>Moves the newest product from the machine to its slot, which looks empty until then.</summary>
    public async Task Receive(RecipeData recipe, UIComponent from, FactoryReadyItemView slot)
    {
        SoundConfig.C.factoryItemReady.PlayOnceInUI();
        slot.HideItem();
        bool hasArrived = await FactoryMotions.FlyToShelf(Flights, recipe.rewards[0].GetIcon(), from, slot);
        // If the panel has closed or is covered, its next refresh shows the product.
        if (!hasArrived || !_screen.active || _screen.Entity.IsDestroyed)
            return;
        Refresh(Host.SnapState().readyBuffer);
        Newest?.ShowItem();
    }

    /// <summary>Takes all products over which the player has dragged the pointer. The screen calls <see cref="Send"/> at the end of the drag.</summary>
    public void TakePassed(FactoryReadyItemView[] goods) => Array.ForEach(goods, good => TryTake(good));

    /// <summary>Sends the request for the taken products now. Does nothing if there are none.</summary>
    public Task Send() => _itemsToCollect.Send();

    void TakeClicked(FactoryReadyItemView good)
    {
        if (TryTake(good))
            _itemsToCollect.SendSoon().Forget();
    }

    bool TryTake(FactoryReadyItemView good)
    {
        if (!good.IsReady || _screen.DragActive || !_itemsToCollect.TryTake(good.Data.SlotId, good.Data.Recipe!.rewards, good))
            return false;
        good.HideItem();
        // During the town week, the player earns points for the product. They appear at once, although the request is sent later.
        CoreEventPromoBehaviour.TryDropFakeSheets(Host, good.Data.Recipe, isReady: true, _screen.Entity.Object.WorldPosition);
        return true;
    }

    async Task CollectRecipes(int[] slots) =>
        await new Recipes.CollectRecipes { list = [.. slots.Select(slot => new Recipes.BuildingSlotInfo(_screen.Entity.SceneId, slot))] };
}
