using Corvane.Gui.Shell;
using Corvane.Spending;

namespace Corvane.Gui.Games;

// Lets the player use items on the board, such as a rake. A click on an item selects it (State is ApplyExpendable), the next click
// on a tile uses it. BlastScreen.Moves.cs handles that click and animates the result.
public abstract partial class BlastScreen
{
    readonly SimpleList _expendables;
    readonly BlastExpendableModeView _expendableMode;

    /// <summary>The animations of the items, created when an item is first used.</summary>
    readonly Dictionary<BlastExpendableItemData, ExpendableEffect> _vfxByExpendable = [];

    /// <summary>The location that analytics record for purchases on this screen.</summary>
    protected abstract LocationType DefaultLocation { get; }

    /// <summary>The items that the player can use in this round.</summary>
    protected abstract IEnumerable<BlastExpendableItemData> AvailableExpendables { get; }

    /// <summary>Returns the button of an item, or null if the item isn't available in this round.</summary>
    public BlastExpendableItemView? GetExpendableView(BlastExpendableItemData expendable) =>
        _expendables.Elements<BlastExpendableItemView>().FirstOrDefault(view => view.Item == expendable);

    /// <summary>Deselects the item that would be used on the next clicked cell.</summary>
    public void ExitExpendableMode()
    {
        if (State == StateType.ApplyExpendable)
            State = StateType.Idle;
        _expendableMode.Hide();
    }

    /// <summary>Sends the request that uses an item on a cell.</summary>
    protected abstract Task<Blast.RemoveTileResponse> ApplyExpendableItem(int x, int y, BlastExpendableItemData expendable);

    /// <summary>Offers more of an item to a player who has none left.</summary>
    /// <returns>True if the player has bought it.</returns>
    protected virtual Task<bool> EnsureEnoughExpendable(ItemStack stack) => UserGlobal.EnsureEnough(stack, DefaultLocation);

    /// <summary>Shows the available items. None is selected any more, because a round begins or the selected one was used.</summary>
    void UpdateExpendables()
    {
        _expendableMode.Hide();
        _expendables.SetData(AvailableExpendables);
    }

    /// <summary>Selects an item, which is then used on the next clicked cell. If the player has none, offers to buy some.</summary>
    async Task OnClickExpendable(int index)
    {
        if (State != StateType.Idle || _completed || _expendables.GetElement<BlastExpendableItemView>(index)?.Item is not { } item)
            return;
        if (Inventory.InstanceReadonly.Enough(ItemStack.BlastExpendable(item, 1)))
        {
            State = StateType.ApplyExpendable;
            _expendableMode.Show(item);
            return;
        }
        var pack = ItemStack.BlastExpendable(item, item.buyAmount);
        using var busy = Board.Lock();
        using var buying = new StateScope(this, StateType.BuyExpendable);
        if (await EnsureEnoughExpendable(pack))
            DropSystem.Drop([pack], Rect.ScreenAt(.5f, .5f), this);
    }

    /// <summary>Uses the selected item on a cell. The caller has already left the state <see cref="StateType.ApplyExpendable"/>.</summary>
    async Task UseExpendable(Vector2Int position, BlastExpendableItemData item)
    {
        if (Board.GetView(position) is not { } view)
            return;
        using (ScreenController.LockScreen())
            await PlayExpendableVfx(item, view);
        var result = await SendMove(() => ApplyExpendableItem(position.x, position.y, item));
        // Without a result, the item had no effect on this tile and wasn't spent. The tile then only shakes.
        if (result != null)
            Session.SpendExpendable(item);
        UpdateExpendables();
        await PlayTileAnimations(result, position, givesMoves: false);
    }

    /// <returns>A task that completes when the item takes effect. The animation may continue after that.</returns>
    async Task PlayExpendableVfx(BlastExpendableItemData item, BlastTileView target)
    {
        if (item.vfx.IsNull())
            return;
        if (!_vfxByExpendable.TryGetValue(item, out var vfx))
        {
            var model = await App.Assets.LoadAsync<Model>(item.vfx.guid);
            if (IsDestroyed)
                return;
            _vfxByExpendable[item] = vfx = Sheet.Object.AddChild(new ExpendableEffect(model));
        }
        if (!Sheet.Rect.FromScreen(target.Rect.ScreenAt(.5f, .5f), out var position))
            return;
        vfx.Rect.Position = position;
        var playing = vfx.Play(Board.Grid.CellSize.X);
        if (item.vfxDelay > 0)
            await Wait.RealSeconds(item.vfxDelay);
        else
            await playing;
    }
}
