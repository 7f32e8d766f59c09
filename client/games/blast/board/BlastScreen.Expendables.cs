using Corvane.Gui.Shell;
using Corvane.Spending;

namespace Corvane.Gui.Games;

// Lets the player use items on the board, such as a rake. The first click selects an item, the next click on a tile uses it there.
// BlastScreen.Moves.cs handles the click on the tile.
public abstract partial class BlastScreen
{
    /// <summary>The buttons of the available items. There is room for only one button.</summary>
    readonly SimpleList _expendables = new()
    {
        prefab = () => new BlastExpendableItemView(),
        With = [new Column { Gap = 16, Reversed = true }],
        Rect = { Size = new(212, 196) }
    };

    /// <summary>Describes the selected item. One is selected as long as the <see cref="State"/> is <see cref="StateType.ApplyExpendable"/>.</summary>
    readonly BlastExpendableModeView _expendableMode;

    /// <summary>The animations of the items that were already used on this screen.</summary>
    readonly Dictionary<BlastExpendableItemData, ExpendableEffect> _vfxByExpendable = [];

    /// <summary>The location that analytics record for purchases on this screen.</summary>
    protected abstract LocationType DefaultLocation { get; }

    /// <summary>The items that the player can use in this round.</summary>
    protected abstract IEnumerable<BlastExpendableItemData> AvailableExpendables { get; }

    /// <summary>Returns the button of an item, or null if the item isn't available in this round.</summary>
    public BlastExpendableItemView? GetExpendableView(BlastExpendableItemData expendable) =>
        _expendables.Elements<BlastExpendableItemView>().FirstOrDefault(view => view.Item == expendable);

    /// <summary>Deselects the item. The next click on a tile removes its block again.</summary>
    public void ExitExpendableMode()
    {
        if (State == StateType.ApplyExpendable)
            TrySetState(StateType.Idle);
        _expendableMode.Hide();
    }

    /// <summary>Sends the request that uses an item on a cell.</summary>
    protected abstract Task<Blast.RemoveTileResponse> ApplyExpendableItem(int x, int y, BlastExpendableItemData expendable);

    /// <summary>Lets the player buy items. Returns whether the player has bought them.</summary>
    protected virtual Task<bool> EnsureEnoughExpendable(ItemStack stack) => UserGlobal.EnsureEnough(stack, DefaultLocation);

    /// <summary>Shows the available items, none of which is selected. Called at the beginning of a round and after an item was used.</summary>
    void UpdateExpendables()
    {
        _expendableMode.Hide();
        _expendables.SetData(AvailableExpendables);
    }

    /// <summary>Selects an item, or offers some to a player who has none. Does nothing during a move, or if another item is selected.</summary>
    async Task OnClickExpendable(int index)
    {
        if (State != StateType.Idle || _completed || _expendables.GetElement<BlastExpendableItemView>(index)?.Item is not { } item)
            return;
        if (!Inventory.InstanceReadonly.Enough(ItemStack.BlastExpendable(item, 1)))
        {
            await OfferExpendables(item);
            return;
        }
        TrySetState(StateType.ApplyExpendable);
        _expendableMode.Show(item);
    }

    /// <summary>Sells several items of one kind. They fly to their button, where the player can then select one.</summary>
    async Task OfferExpendables(BlastExpendableItemData item)
    {
        var pack = ItemStack.BlastExpendable(item, item.buyAmount);
        using var busy = Board.Lock();
        using var buying = EnterState(StateType.BuyExpendable);
        bool isBought = await EnsureEnoughExpendable(pack);
        if (isBought)
            DropSystem.Drop([pack], Rect.ScreenAt(.5f, .5f), this);
    }

    /// <summary>Uses an item on a cell. Returns the changes on the board, or null if the item had no effect there and wasn't spent.</summary>
    async Task<BlastFieldChanges?> UseExpendable(Vector2Int position, BlastExpendableItemData item)
    {
        if (Board.GetView(position) is not { } view)
            return null;
        using (ScreenController.LockScreen())
            await PlayExpendableVfx(item, view);
        var changes = await SendMove(() => ApplyExpendableItem(position.x, position.y, item));
        if (changes != null)
            Session.SpendExpendable(item);
        UpdateExpendables();
        return changes;
    }

    /// <summary>Animates an item on a cell. Completes when the item takes effect, which can be before the end of the animation.</summary>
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
        vfx.Rect.Position = target.Rect.In(Sheet.Rect).Center;
        var playing = vfx.Play(Board.Grid.CellSize.X);
        if (item.vfxDelay > 0)
            await Wait.RealSeconds(item.vfxDelay);
        else
            await playing;
    }
}
