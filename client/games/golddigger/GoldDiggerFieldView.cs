using Corvane.Games;
using Corvane.Gui.Shell;
using Corvane.Tutorials;

namespace Corvane.Gui.Games;

/// <summary>The field of the digging event. The player can dig on several cells at once.</summary>
/// <remarks>A dig has three phases: a request opens the cell in the profile, a shovel digs there, and the player sees the reward.</remarks>
public sealed class GoldDiggerFieldView : UIComponent
{
    readonly GoldDiggerMainScreen _screen;
    readonly Panel _scoops = new();
    readonly HashSet<ScoopView> _activeScoops = [];
    readonly ViewPool<ScoopView> _scoopsPool;

    /// <summary>The cells where a shovel hasn't broken the ground yet. They still have grass, although they are already open in the profile.</summary>
    readonly HashSet<Vector2Int> _tilesInAnimation = [];
    readonly NestedLock _busy = new(), _mainReward = new();
    GoldDiggerEventBehavior _promo = null!;
    DigGround _ground = null!;

    public GoldDiggerFieldView(GoldDiggerMainScreen screen)
    {
        _screen = screen;
        _scoopsPool = new(() => _scoops.Object.AddChild(new ScoopView()), mostIdle: 5);
        Rect.Size = DigGround.Room;
    }

    /// <summary>Whether the player can't dig at the moment, for example because a cell is being opened in the profile.</summary>
    public bool Locked => _busy.Locked;

    /// <summary>Whether a shovel is digging. The player can already dig on other cells.</summary>
    public bool DiggingInProgress => _activeScoops.Count > 0;

    /// <summary>Whether a main reward was dug up and the player hasn't closed its screen yet. Until then, the player can't leave the event's screen.</summary>
    public bool NeedShowMainRewardScreen => _mainReward.Locked;

    public bool IsBusy => Locked || DiggingInProgress || NeedShowMainRewardScreen;

    public IEnumerable<GoldDiggerFieldTileView> ClosedTiles => _ground.Tiles.Where(tile => tile.IsClosed);

    GoldDiggerEventProgress Progress => _promo.Progress!;

    public LockInstance Lock() => _busy.Lock();

    /// <summary>Returns the tile nearest to the middle of the field where the player can still dig, or null.</summary>
    public GoldDiggerFieldTileView? FindClosedTile() => ClosedTiles
        .MinBy(tile => Vector2.Distance(tile.Rect.ScreenAt(.5f, .5f), Rect.ScreenAt(.5f, .5f)));

    public void SetData(GoldDiggerEventBehavior promo)
    {
        _promo = promo;
        ClearActiveScoops();
        _ground = new(promo.Data.field, Progress.GetCurrentMainRewardInfo().Item?.reward, HasGrass, clicked: cell => OnClickItem(cell).Forget());
        // Moved from the previous ground, because some shovels may not have finished digging.
        _ground.Add(_scoops.In(Anchor.Fill));
        this.Refill(_ground);
    }

    /// <summary>Ends all digging animations early, and waits until their rewards have appeared. Completes at once if the player isn't digging.</summary>
    public async Task DropDiggingRewards()
    {
        const float secondsToAppear = .7f;
        if (!DiggingInProgress)
            return;
        using var busy = Lock();
        ClearActiveScoops();
        await secondsToAppear;
    }

    bool HasGrass(Vector2Int cell) => _tilesInAnimation.Contains(cell) || Progress.CanOpenCell(cell.x, cell.y);

    /// <summary>Digs on a cell. If the player has no shovels, helps to get some instead.</summary>
    async Task OnClickItem(Vector2Int cell)
    {
        if (Locked || _tilesInAnimation.Contains(cell) || !_promo.IsOpen)
            return;
        if (!Progress.CanOpenCell(cell.x, cell.y))
        {
            Log.Error($"Cannot open cell x={cell.x}, y={cell.y}");
            return;
        }
        await (Inventory.InstanceReadonly.Enough(_promo.Data.eventCurrencyCost) ? Dig(cell) : GetShovels());
    }

    /// <summary>Pays a shovel, opens a cell in the profile, and shows what the player has found there. Does nothing if the event has ended.</summary>
    async Task Dig(Vector2Int cell)
    {
        Promotions.GoldDiggerOpenFieldCellResponse? found;
        using (Lock())
            found = await _promo.Send(new Promotions.GoldDiggerOpenFieldCell { eventData = _promo.Data, x = cell.x, y = cell.y });
        if (found == null)
            return;
        // Read now, because the player may dig on other cells during the animation.
        bool canStartNextField = Progress.CanActivateNextField;
        using var mustShow = found.isMainReward ? _mainReward.Lock() : null;
        _screen.UpdateReceivedRewardsCounter();
        await PlayOpenTileAnimation(cell, found);
        await _screen.ShowReceivedRewards(found, canStartNextField);
    }

    /// <summary>Opens the screen that offers shovels. The first time, a tutorial shows the player the way there instead.</summary>
    async Task GetShovels()
    {
        using var busy = Lock();
        if (GoldDiggerEventTutorial.FinishedScoopTutorial)
            await _promo.ShowNeedLifeScreen();
        else
            _screen.TryStartScoopTutorial().Forget();
    }

    /// <summary>Lets a shovel dig on a cell. The cell is revealed when the shovel breaks the ground, or when it is hidden before that.</summary>
    async Task PlayOpenTileAnimation(Vector2Int cell, Promotions.GoldDiggerOpenFieldCellResponse found)
    {
        _tilesInAnimation.Add(cell);
        // The counters must not include the rewards before the player has dug them up. Reveal ends this, or the end of this method if there was an error.
        using var hidden = new FakeStack(found.rewards).Fly();
        var centre = _ground.GetCentre(cell);
        var scoop = _scoopsPool.CreateObject().Around(centre.X, centre.Y);
        scoop.Object.Active = true;
        _activeScoops.Add(scoop);
        SoundConfig.C.goldDiggerDigging.PlayOnceInUI();
        try
        {
            await scoop.PlayDiggingAnimation(() => Reveal(cell, found, hidden, scoop.Rect.ScreenAt(.5f, .5f)));
        }
        finally
        {
            _activeScoops.Remove(scoop);
            if (!scoop.IsDestroyed)
                _scoopsPool.RemoveObject(scoop);
        }
    }

    /// <summary>Removes the grass from a cell, and lets the rewards fly from there to their counters.</summary>
    void Reveal(Vector2Int cell, Promotions.GoldDiggerOpenFieldCellResponse found, FakeStack hidden, Vector2 position)
    {
        _tilesInAnimation.Remove(cell);
        _ground.UpdateTilesAround(cell);
        DropSystem.Drop(found.rewards, position, _screen, waitDelay: 2);
        // From now on, the drop holds the rewards back until they reach their counters.
        hidden.Dispose();
        bool isGreat = found.isMainReward || found.rewards.Any(stack => stack.EqualsType(_promo.Data.mainReward.Currency.CurrencyStack));
        (isGreat ? SoundConfig.C.goldDiggerMainReward : SoundConfig.C.goldDiggerCommonReward).PlayOnceInUI();
    }

    /// <summary>Hides all shovels. A hidden shovel finishes digging in the next frame: its rewards appear, and it returns to the pool.</summary>
    void ClearActiveScoops()
    {
        foreach (var scoop in _activeScoops)
            scoop.Hide();
    }
}
