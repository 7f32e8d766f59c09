/*
 * Shows one factory, held in _factory, and one recipe, held in _chosen; Setup must set both before
 * anything is drawn. Changes in Recipes lead to Refresh, which redraws tiles, card, queue and
 * shelf. The clock leads to Tick, which renews only the bar and the speedup price unless the
 * number of ready goods has changed. Start, Speedup and the two Collect methods send requests and
 * leave the redrawing to those two paths. As a world tool, the screen also closes on a tap beside
 * its panel.
 */
using Corvane.Kit;
using Corvane.Modules;

namespace Corvane.Gui;

/// <summary>A factory: its recipes, what the chosen one takes, the oven with its queue, and the shelf with finished goods.</summary>
public sealed class FactoryScreen : UIScreen, IScreenSetup<FactoryEntityBehaviour>, IWorldTool
{
    static readonly Lkey Make = "Make";
    static readonly Lkey QueueIsFull = "All places are taken";
    static readonly Lkey BarnIsFull = "The barn is full";

    readonly BottomPanel _panel = new() { Rect = { Size = new(1700, 408), Position = new(0, 20) } };
    readonly Label _name = Lettering.Plain("", 34), _experience = Lettering.Plain("", 30);
    readonly Panel _tiles = new() { With = [new Grid { CellSize = new(132, 150), Gap = new(12), Columns = 4 }], Rect = { Anchor = Anchor.TopLeft, Position = new(26, -34), Size = new(564, 312) } };
    readonly Panel _needs = new() { With = [new Row { Gap = 18, Align = new(.5f) }], Rect = { Anchor = Anchor.FillTop, Size = new(0, 112), Position = new(0, -70) } };
    readonly BlockButton _make = new BlockButton(Tone.Leaf) { FontSize = 38 }.Localized(Make);
    readonly Panel _shelf = At(1068, 196, 578, 152), _waiting = At(1414, 32, 232, 143), _work = new() { With = [new Column { Gap = 10 }] };
    readonly Image _running = Icons.Image("time", 124);
    readonly List<(RecipeData Recipe, ItemTile Tile)> _recipes = [];
    readonly Bar _progress = new(Tone.Honey) { Rect = { Size = new(174, 40) } };
    readonly BlockButton _speedup = new(Tone.Plum, radius: 20) { Glyph = "speedUp", Icon = "cash", FontSize = 30, IgnoresDoubleClicks = true, Rect = { Size = new(174, 64) } };

    // Both are there while the screen is open.
    FactoryEntityBehaviour _factory = null!;
    /// <summary>
    /// Changed only by Setup and by Choose, which turns locked recipes away.
    /// </summary>
    RecipeData _chosen = null!;
    /// <summary>
    /// Host.Ready as it was when the shelf was last drawn. Tick compares it with the present value
    /// to notice a finished good.
    /// </summary>
    int _onShelf;

    public FactoryScreen()
    {
        _panel.Closing = Close;
        _panel.Content.Object.AddChild(_tiles);
        AddChosen();
        AddOven();
        _shelf.Object.Add(new ShapeImage { Shape = new WellShape(Color.Hex(0xF4DDB2), Palette.Biscuit, 24) });
        _panel.Content.Object.AddChild(_shelf);
        _speedup.Clicked = Speedup;
        Children = [_panel];
        SubscribeWhenActive(Refresh).To<Recipes>();
    }

    public override bool Releasable => false;

    public override ScreenControlMode screenControlMode => ScreenControlMode.None;

    public override ScreenType screenType => ScreenType.Factory;

    /// <summary>
    /// Read through _factory each time, so it follows when Setup switches to another factory.
    /// </summary>
    RecipeHostFactory Host => _factory.Recipes!;

    public Task Setup(FactoryEntityBehaviour factory)
    {
        // Setup can run again while the screen is open. The outline of the former factory has to
        // go before _factory is overwritten; at the first opening there is none yet.
        if (opened)
            _factory.SetOutline(false);
        _factory = factory;
        _panel.Board.Localized(factory.Data.caption);
        // Must be set before Refresh, which reads it. First throws when the factory has no
        // recipes.
        _chosen = Host.data.elements.OrderBy(recipe => recipe.level).First();
        AddRecipes();
        Refresh();
        WorldController.Instance!.CurrentScene!.StartWorldTool(this);
        factory.SetOutline(true);
        WorldController.Instance.KeepInSight(factory, .62f);
        return Task.CompletedTask;
    }

    /// <summary>
    /// Counts 40 units on top of the panel's width, 1740 in all, so that some space is left beside
    /// it.
    /// </summary>
    protected override void Arrange() => _panel.Object.Scale = new(FitWidth(_panel.Rect.Size.X + 40));

    protected override void OnEnable()
    {
        base.OnEnable();
        var clock = VornSchedule.Instance;
        clock.TimestampChange += Tick;
        // Hands over the unsubscription, so that a disabled screen no longer gets ticks and
        // enabling it again doesn't add a second handler.
        OwnWhileEnabled(() => clock.TimestampChange -= Tick);
    }

    protected internal override Task OnClose()
    {
        WorldController.Instance!.CurrentScene!.StopWorldTool(this);
        _factory.SetOutline(false);
        return base.OnClose();
    }

    void IWorldTool.StopTool() { }

    /// <summary>A tap beside the panel ends the work here and goes on to what it met.</summary>
    IGestureControl? IWorldTool.Tap(Vector2 point) => new TapOutside(this);

    void AddRecipes()
    {
        _recipes.Clear();
        _tiles.Object.DestroyChildren();
        // Eight tiles fill the panel exactly: 4 × 132 + 3 × 12 = 564 wide and 2 × 150 + 12 = 312
        // high.
        foreach (var recipe in Host.data.elements.OrderBy(recipe => recipe.level).Take(8))
        {
            var tile = new ItemTile(recipe.rewards[0].GetIcon(), 132, 150) { Time = Recipes.InstanceReadonly.GetDuration(recipe, Timestamp.Null).GetFormatter().Countdown };
            tile.Clicked = () => Choose(recipe);
            _recipes.Add((recipe, tile));
            _tiles.Object.AddChild(tile);
        }
    }

    void AddChosen()
    {
        _name.Rect.Anchor = Anchor.TopLeft;
        _name.Rect.Position = new(26, -14);
        _make.Clicked = () => Start().Forget();
        _make.Rect.Anchor = Anchor.FillBottom;
        _make.Rect.Size = new(-44, 80);
        _make.Rect.Position = new(0, 22);
        var card = At(616, 32, 424, 316);
        card.Object.Add(new ShapeImage { Shape = WellShape.Butter with { Radius = 26 } });
        card.Object.AddChild(_name);
        card.Object.AddChild(new Panel { With = [new Row { Gap = 4, Align = new(1, .5f) }], Rect = { Anchor = Anchor.TopRight, Position = new(-22, -10), Size = new(120, 50) }, Children = [Icons.Inline("exp", 54), _experience] });
        card.Object.AddChild(_needs);
        card.Object.AddChild(_make);
        _panel.Content.Object.AddChild(card);
    }

    /// <summary>What is in the making, and the places behind it.</summary>
    void AddOven()
    {
        _work.Object.AddChild(_progress);
        _work.Object.AddChild(_speedup);
        var oven = At(1068, 32, 330, 150);
        oven.Object.Add(new ShapeImage { Shape = new BlockShape(new(Palette.White, Palette.White, Palette.Crust, Palette.Cocoa), 26, 7) });
        oven.Object.Add(new Row { Padding = new(12, 0, 16, 7), Gap = 4, Align = new(.5f) });
        oven.Object.AddChild(_running);
        oven.Object.AddChild(_work);
        _waiting.Object.Add(new Row { Gap = 8 });
        _panel.Content.Object.AddChild(oven);
        _panel.Content.Object.AddChild(_waiting);
    }

    void Choose(RecipeData recipe)
    {
        if (!recipe.CanUse)
        {
            // The entry is found because a tile's click passes the very recipe that was stored
            // with it in AddRecipes.
            _recipes.Find(entry => entry.Recipe == recipe).Tile.Refuse();
            SoundConfig.C.notPossible.PlayOnceInUI();
            return;
        }
        _chosen = recipe;
        Refresh();
    }

    void Refresh()
    {
        foreach (var (recipe, tile) in _recipes)
        {
            tile.Count = $"{Inventory.InstanceReadonly.Count(recipe.rewards[0])}";
            tile.Lock = recipe.CanUse ? "" : GlobalKeys.LevelNumber[recipe.level].ToString();
            tile.IsChosen = recipe == _chosen;
        }
        _name.Localized(_chosen.rewards[0].item!.caption);
        // Adds up the stacks of the reward; one without an item counts as 0. Items worth 3 and 2
        // give "+5".
        _experience.Text = $"+{_chosen.rewards.Sum(stack => stack.item?.expCount ?? 0)}";
        _needs.Object.DestroyChildren();
        foreach (var stack in _chosen.cost)
        {
            var need = new Need(stack.GetIcon(), 112);
            need.Show(Inventory.InstanceReadonly.Count(stack), stack.amount);
            _needs.Object.AddChild(need);
        }
        ShowQueue();
        ShowShelf();
        // Has to come after ShowShelf, which brings _onShelf up to date. Otherwise Tick would see
        // a difference, call Refresh again and never come to an end.
        Tick();
    }

    void ShowQueue()
    {
        var queue = Host.SnapState().queue;
        // The first place of the queue is the one being made. When it is empty, picture, bar and
        // speedup button are hidden together.
        _running.Object.Active = _work.Object.Active = queue[0]?.recipeData != null;
        if (queue[0]?.recipeData is { } first)
            _running.Sprite = App.Assets.Get<Sprite>(first.rewards[0].GetIcon());
        _waiting.Object.DestroyChildren();
        // Free places are drawn as well, as empty wells, so the player sees how many there are.
        foreach (var entry in queue.Skip(1))
        {
            var place = new Panel { With = [new ShapeImage { Shape = WellShape.Butter with { Radius = 24 } }], Rect = { Size = new(112, 143) } };
            if (entry?.recipeData is { } recipe)
                place.Object.AddChild(Icons.Image(recipe.rewards[0].GetIcon(), 92));
            _waiting.Object.AddChild(place);
        }
    }

    void ShowShelf()
    {
        _shelf.Object.DestroyChildren();
        // DestroyChildren has removed the board, too, so it is made anew, ahead of the goods that
        // stand on it.
        _shelf.Object.AddChild(new ShapeImage { Shape = new BlockShape(Palette.Wood, 10, 9), TakesPointers = false, Rect = { Anchor = Anchor.FillBottom, Size = new(16, 34), Position = new(0, 10) } });
        var goods = Host.SnapState().readyBuffer;
        _onShelf = Host.Ready;
        for (int i = 0; i < goods.Length; i++)
        {
            if (goods[i]?.recipeData is not { } recipe)
                continue;
            // The click needs its own copy: a for loop shares one variable among its closures, and
            // after the loop each would send goods.Length as the slot.
            int slot = i;
            var good = Icons.Image(recipe.rewards[0].GetIcon(), 108);
            good.TakesPointers = true;
            good.Object.Add(new Button { Clicked = () => Collect(slot, recipe, good).Forget() });
            good.Rect.Anchor = Anchor.BottomLeft with { Pivot = new(.5f) };
            // The middle of the slot's share of the 578 wide shelf. With four slots each has
            // 144.5, so the first two stand at 72.25 and 216.75. Empty slots keep their share, and
            // goods don't move when a neighbour is taken.
            good.Rect.Position = new((i + .5f) * 578 / goods.Length, 82);
            _shelf.Object.AddChild(good);
        }
    }

    void Tick()
    {
        var finish = Host.FinishTime;
        // Nothing in the profile changes when a good gets ready.
        if (Host.Ready != _onShelf)
        {
            Refresh();
            return;
        }
        // Nothing is running, or it has ended but isn't counted as ready yet; bar and price stay
        // as they are.
        if (finish.IsNull || finish.Passed)
            return;
        // Ready goods take the slots before the running one, so their number is its index. The
        // fallback of one second keeps the division below from having a zero duration when there
        // is no recipe.
        var duration = Host.RecipeFromSlot(Host.Ready) is { } recipe ? Recipes.InstanceReadonly.GetDuration(recipe, Timestamp.Null) : Duration.Seconds(1);
        // With 30 of 120 seconds left this gives 1 - .25 = .75.
        _progress.Value = 1 - finish.TimeLeft / duration;
        _progress.Text = finish.TimeLeft.GetFormatter().Countdown;
        _speedup.Price = $"{SharedUtils.GetSpeedupCashCost(finish)}";
    }

    async Task Start()
    {
        if (!Host.CanStart)
        {
            _make.Refuse();
            SimpleBubble.Refuse(_factory, QueueIsFull);
            return;
        }
        // Kept in a local, because the player may choose another recipe during the await below.
        var recipe = _chosen;
        // Queue and stock may have changed while EnsureEnough was awaited, so both are checked
        // again before the request is made.
        if (!await UserGlobal.EnsureEnough(recipe.cost, LocationType.Recipe) || !Host.CanStart || !Inventory.InstanceReadonly.Enough(recipe.cost, checkForDuplicates: true))
            return;
        new Recipes.AddRecipes { recipe = recipe, list = [new(_factory.SceneId, Host.FindFreeSlot())] }.Run();
        SoundConfig.C.applyToolFeedMill.PlayOnceInUI();
    }

    void Speedup()
    {
        // It may have become ready since the last second.
        if (Host.FinishTime is { IsNull: true } or { Passed: true })
            return;
        int price = SharedUtils.GetSpeedupCashCost(Host.FinishTime);
        // Speeding up also collects the good at once, so the barn needs room for it besides the
        // cash. Either lack gives the same refusal.
        if (Inventory.InstanceReadonly.cash < price || !Inventory.InstanceReadonly.EnoughStorageLimit(Host.RecipeFromSlot(Host.Ready)!.rewards))
        {
            _speedup.Refuse();
            SoundConfig.C.notPossible.PlayOnceInUI();
            return;
        }
        SoundConfig.C.buySpeedup.PlayOnceInUI();
        // Sends the price worked out above, so the amount checked against the player's cash is the
        // amount requested.
        Collect(new Recipes.CollectRecipe { building = _factory.SceneId, slot = Host.Ready, cash = price }).Forget();
    }

    /// <summary>
    /// Slot and recipe are those from when the shelf was drawn. Room in the barn is checked at the
    /// click, and without it no request is sent.
    /// </summary>
    async Task Collect(int slot, RecipeData recipe, Image good)
    {
        if (!Inventory.InstanceReadonly.EnoughStorageLimit(recipe.rewards))
        {
            good.Refuse();
            SimpleBubble.Refuse(_factory, BarnIsFull);
            return;
        }
        SoundConfig.C.dropItem.PlayOnceInUI();
        await Collect(new Recipes.CollectRecipe { building = _factory.SceneId, slot = slot });
    }

    async Task Collect(Recipes.CollectRecipe request)
    {
        var response = await request;
        // The rewards drop only once the response is there; a response without any drops nothing.
        DropSystem.Drop(response.rewards ?? [], _factory.Object.WorldPosition);
    }

    /// <summary>
    /// Takes y downwards from the top left corner and negates it for the layout: At(1068, 196, …)
    /// lies at (1068, -196).
    /// </summary>
    static Panel At(float x, float y, float width, float height) =>
        new() { Rect = { Anchor = Anchor.TopLeft, Position = new(x, -y), Size = new(width, height) } };

    sealed class TapOutside(FactoryScreen screen) : IGestureControl
    {
        public bool stopOnDrag => true;

        public void StartGestureControl(Vector2 point) { }

        public bool UpdateGestureControl(Vector2 point, float seconds) => true;

        public void StopGestureControl(Vector2 point, float seconds, bool touchUp)
        {
            // Acts only when the touch was really lifted; a gesture that ended otherwise leaves
            // the screen open.
            if (!touchUp)
                return;
            screen.Close();
            // The screen's own factory is left out, so a tap on it just closes the screen.
            // Anything else gets the tap after the closing.
            if (WorldController.Instance!.CurrentScene!.RaycastTap(point) is { } other && other != screen._factory)
                other.Tap();
        }
    }
}
