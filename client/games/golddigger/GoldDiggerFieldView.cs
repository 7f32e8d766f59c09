using Corvane.Games;
using Corvane.Gui.Shell;
using Corvane.Tutorials;

namespace Corvane.Gui.Games;

/// <summary>The field of the digging event. The player can dig on several tiles at once.</summary>
/// <remarks>Cells have the same coordinates as in the profile: x is the column from the left, y is the row from the bottom.</remarks>
public sealed class GoldDiggerFieldView : UIComponent
{
    const int MostIdleScoops = 5, Columns = FieldSettings.MAX_ROW_LENGTH;

    /// <summary>How long to wait for the rewards to appear when <see cref="DropDiggingRewards"/> ends the digging early, in seconds.</summary>
    const float DropTime = .7f;

    /// <summary>The maximum size of the field, in UI units.</summary>
    static readonly Vector2 Room = new(1296, 900);

    readonly GoldDiggerMainScreen _screen;

    /// <summary>The earth, and the invisible outline inside which the main reward in it is visible.</summary>
    readonly ShapeImage _earth = new() { TakesPointers = false }, _outline = new() { Color = Color.Clear, TakesPointers = false };

    /// <summary>The layers on the earth: the main reward, the grass, and the shovels.</summary>
    readonly Panel _below, _grass = new(), _scoops = new();

    readonly HashSet<ScoopView> _activeScoops = [];
    readonly ViewPool<ScoopView> _scoopsPool;

    /// <summary>The cells where a shovel hasn't broken the ground yet. They look closed, although they are already open in the profile.</summary>
    readonly HashSet<Vector2Int> _tilesInAnimation = [];
    readonly NestedLock _busy = new(), _mainReward = new();
    readonly NewestLoad _loading = new();
    Dictionary<Vector2Int, GoldDiggerFieldTileView> _tiles = [];
    GoldDiggerEventBehavior _promo = null!;

    public GoldDiggerFieldView(GoldDiggerMainScreen screen)
    {
        _screen = screen;
        _scoopsPool = new(() => _scoops.Object.AddChild(new ScoopView()), MostIdleScoops);
        _below = new() { With = [_outline, new Mask()] };
        Rect.Size = Room;
        this.Add(_earth, _below, _grass, _scoops);
    }

    /// <summary>Whether a main reward was dug up but hasn't been shown yet. The player can't leave the screen before that.</summary>
    public bool NeedShowMainRewardScreen => _mainReward.Locked;

    public bool DiggingInProgress => _activeScoops.Count > 0;

    /// <summary>Whether the player can't dig at the moment, because a cell is being opened in the profile or another screen is needed first.</summary>
    public bool Locked => _busy.Locked;

    public IEnumerable<GoldDiggerFieldTileView> ClosedTiles => _tiles.Values.Where(tile => tile.IsClosed);

    FieldSettings Field => _promo.Data.field;

    GoldDiggerEventProgress Progress => _promo.Progress!;

    int Rows => Field.rowMasks.Length;

    /// <summary>The side length of a tile, in UI units. The field is as large as possible.</summary>
    float Side => MathF.Min(Room.X / Columns, Room.Y / Rows);

    /// <summary>Prevents further digging until the lock is released.</summary>
    public LockInstance Lock() => _busy.Lock();

    /// <summary>Returns the tile nearest to the middle of the field where the player can still dig, or null.</summary>
    public GoldDiggerFieldTileView? FindClosedTile() => ClosedTiles
        .MinBy(tile => Vector2.Distance(tile.Rect.ScreenAt(.5f, .5f), Rect.ScreenAt(.5f, .5f)));

    public void SetData(GoldDiggerEventBehavior promo)
    {
        _promo = promo;
        ClearActiveScoops();
        CreateTiles();
        PlaceLayers();
        DrawEarth();
        ShowFind().Forget();
    }

    /// <summary>Ends all digging animations early, and waits until their rewards have appeared. Completes at once if the player isn't digging.</summary>
    public async Task DropDiggingRewards()
    {
        if (!DiggingInProgress)
            return;
        using var busy = Lock();
        ClearActiveScoops();
        await DropTime;
    }

    void CreateTiles()
    {
        var cells = from y in Enumerable.Range(0, Rows) from x in Enumerable.Range(0, Columns) where HasCell(x, y) select new Vector2Int(x, y);
        _tiles = cells.ToDictionary(cell => cell, cell => new GoldDiggerFieldTileView { Clicked = () => OnClickItem(cell).Forget() });
        _grass.Refill(_tiles.Values);
        foreach (var (cell, tile) in _tiles)
        {
            tile.At(cell.x * Side, RowFromTop(cell.y) * Side, Side, Side);
            UpdateTile(cell);
        }
    }

    /// <summary>Places the field in the middle of its room, even if its first or last columns are empty.</summary>
    void PlaceLayers()
    {
        int firstColumn = _tiles.Keys.Min(cell => cell.x), lastColumn = _tiles.Keys.Max(cell => cell.x);
        float left = (Room.X - (firstColumn + lastColumn + 1) * Side) / 2, top = (Room.Y - Rows * Side) / 2;
        foreach (var layer in new UIComponent[] { _earth, _below, _grass, _scoops })
            layer.At(left, top, Columns * Side, Rows * Side);
    }

    void DrawEarth()
    {
        var rows = Enumerable.Range(0, Rows).Select(row => string.Concat(Enumerable.Range(0, Columns).Select(x => HasCell(x, RowFromTop(row)) ? '#' : '.')));
        var earth = new PieceShape(PieceShape.Material.Earth, string.Join('/', rows), Side);
        // The earth extends a little beyond the grass, but the main reward doesn't.
        _earth.Shape = earth with { Gap = -6, Radius = 34 };
        _outline.Shape = earth with { Gap = 5 };
    }

    /// <summary>Places the model of the main reward under the grass. It becomes visible where the player has dug.</summary>
    async Task ShowFind()
    {
        if (Progress.GetCurrentMainRewardInfo().Item?.reward is not { stackType: StackType.FarmDecor } reward)
        {
            _loading.Cancel();
            _below.Object.DestroyChildren();
            return;
        }
        var room = new Vector2(Columns, Rows) * Side;
        await _loading.Show(this, App.Assets.BuildAsync(reward.decorData.view.guid),
            show: model => _below.Refill(new BuriedView(model, room).Around(room.X / 2, room.Y / 2)),
            discard: model => model.Destroy());
    }

    async Task OnClickItem(Vector2Int cell)
    {
        if (Locked || _tilesInAnimation.Contains(cell) || !_promo.IsOpen)
            return;
        if (!Progress.CanOpenCell(cell.x, cell.y))
        {
            Log.Error($"Cannot open cell x={cell.x}, y={cell.y}");
            return;
        }
        var response = await TryDig(cell);
        if (response != null)
            await ShowFound(cell, response);
    }

    /// <summary>Pays a shovel and opens a cell in the profile. If the player has no shovels, helps to get some instead.</summary>
    /// <returns>The contents of the cell, or null if it wasn't opened.</returns>
    async Task<Promotions.GoldDiggerOpenFieldCellResponse?> TryDig(Vector2Int cell)
    {
        using var busy = Lock();
        if (Inventory.InstanceReadonly.Enough(_promo.Data.eventCurrencyCost))
            return await _promo.Send(new Promotions.GoldDiggerOpenFieldCell { eventData = _promo.Data, x = cell.x, y = cell.y });
        // The first time, a tutorial shows the player how to get shovels. Later, the screen with the offers opens directly.
        if (GoldDiggerEventTutorial.FinishedScoopTutorial)
            await _promo.ShowNeedLifeScreen();
        else
            _screen.TryStartScoopTutorial().Forget();
        return null;
    }

    /// <summary>Plays the animation of digging, then shows what the player has found.</summary>
    async Task ShowFound(Vector2Int cell, Promotions.GoldDiggerOpenFieldCellResponse response)
    {
        bool canGoOn = Progress.CanActivateNextField;
        bool isGreat = response.isMainReward || response.rewards.Any(stack => stack.EqualsType(_promo.Data.mainReward.Currency.CurrencyStack));
        using var mustShow = response.isMainReward ? _mainReward.Lock() : null;
        _screen.UpdateReceivedRewardsCounter();
        await PlayOpenTileAnimation(cell, response.rewards, isGreat);
        await _screen.ShowReceivedRewards(response, canGoOn);
    }

    /// <summary>Plays the animation of digging. When the shovel breaks the ground, the grass disappears and the rewards fly to their counters.</summary>
    /// <param name="isGreat">Whether the rewards include a main reward or a key, for which there is a special sound.</param>
    async Task PlayOpenTileAnimation(Vector2Int cell, ItemStack[] rewards, bool isGreat)
    {
        _tilesInAnimation.Add(cell);
        // The counters must not include the rewards before the player has dug them up.
        using var flying = new FakeStack(rewards).Fly();
        var scoop = _scoopsPool.CreateObject();
        scoop.Around((cell.x + .5f) * Side, (RowFromTop(cell.y) + .5f) * Side);
        scoop.Object.Active = true;
        _activeScoops.Add(scoop);
        SoundConfig.C.goldDiggerDigging.PlayOnceInUI();
        try
        {
            await scoop.PlayDiggingAnimation(Reveal);
        }
        finally
        {
            _activeScoops.Remove(scoop);
            if (!scoop.IsDestroyed)
                _scoopsPool.RemoveObject(scoop);
        }

        // Always called, even if the shovel is hidden before it has broken the ground.
        void Reveal()
        {
            _tilesInAnimation.Remove(cell);
            // The grass on the neighbouring tiles gets new edges.
            foreach (var near in new RectInt(cell.x - 1, cell.y - 1, 3, 3).Cells)
                UpdateTile(near);
            DropSystem.Drop(rewards, scoop.Rect.ScreenAt(.5f, .5f), _screen, waitDelay: 2);
            // From now on, the drop holds the rewards back until they reach their counters.
            flying.Dispose();
            (isGreat ? SoundConfig.C.goldDiggerMainReward : SoundConfig.C.goldDiggerCommonReward).PlayOnceInUI();
        }
    }

    /// <summary>Hides all shovels. A hidden shovel finishes digging in the next frame: its rewards appear, and it returns to the pool.</summary>
    void ClearActiveScoops()
    {
        foreach (var scoop in _activeScoops)
            scoop.Hide();
    }

    /// <summary>Updates the tile of a cell, if there is one. Its grass is joined to the grass of the neighbouring tiles.</summary>
    void UpdateTile(Vector2Int cell) => GetTile(cell)?.Show(HasGrass(cell), PieceCellShape.At(
        PieceShape.Material.Grass, Side, cell.x, RowFromTop(cell.y), (x, row) => HasGrass(new(x, RowFromTop(row)))));

    GoldDiggerFieldTileView? GetTile(Vector2Int cell) => _tiles.GetValueOrDefault(cell);

    bool HasGrass(Vector2Int cell) => _tilesInAnimation.Contains(cell) || Progress.CanOpenCell(cell.x, cell.y);

    /// <summary>Converts a row that counts from the bottom into one that counts from the top, as on screen, or the other way round.</summary>
    int RowFromTop(int row) => Rows - 1 - row;

    bool HasCell(int x, int y) => (Field.rowMasks[y] >> x & 1) != 0;
}
