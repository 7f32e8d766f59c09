using Corvane.Gui.Shell;
using Corvane.Modules;
using Corvane.Spending;

namespace Corvane.Gui.Games;

// What the player has to help with on a board, such as a rake.
public abstract partial class BlastScreen
{
    readonly SimpleList _expendables;
    readonly BlastExpendableModeView _expendableMode;

    /// <summary>Each is built when it is first used.</summary>
    readonly Dictionary<BlastExpendableItemData, ExpendableStroke> _vfxByExpendable = [];

    /// <summary>Null for one that isn't offered.</summary>
    public BlastExpendableItemView? GetExpendableView(BlastExpendableItemData expendable) =>
        _expendables.Elements<BlastExpendableItemView>().FirstOrDefault(view => view.Item == expendable);

    /// <summary>The player has changed their mind.</summary>
    public void ExitExpendableMode()
    {
        if (State == StateType.ApplyExpendable)
            State = StateType.Idle;
        _expendableMode.Hide();
    }

    /// <returns>Whether the player has it now.</returns>
    protected virtual Task<bool> EnsureEnoughExpendable(ItemStack stack) => UserGlobal.EnsureEnough(stack, DefaultLocation);

    void UpdateExpendables()
    {
        _expendableMode.Hide();
        _expendables.SetData(AvailableExpendables);
    }

    /// <summary>It is used on the next cell that is tapped. Who has none can get some.</summary>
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

    async Task ApplyExpendableItem(Vector2Int position, BlastExpendableItemData item)
    {
        if (Board.GetView(position) is not { } view)
            return;
        using (ScreenController.LockScreen())
            await PlayExpendableVfx(item, view);
        _needGoals = [.. Level!.NeedGoals];
        Blast.RemoveTileResponse response;
        using (Board.Lock())
            response = await ApplyExpendableItem(position.x, position.y, item);
        if (response.changes != null)
            Session.SpendExpendable(item);
        UpdateExpendables();
        await PlayTileAnimations(response.changes, position, givesMoves: false);
    }

    /// <returns>Ends when it takes effect; what is seen of it may last longer.</returns>
    async Task PlayExpendableVfx(BlastExpendableItemData item, BlastTileView target)
    {
        if (item.vfx.IsNull())
            return;
        if (_vfxByExpendable.GetValueOrDefault(item) is not { } vfx)
        {
            _vfxByExpendable[item] = vfx = new(await App.Assets.LoadAsync<Model>(item.vfx.guid));
            Sheet.Object.AddChild(vfx);
        }
        if (IsDestroyed || !Sheet.Rect.FromScreen(target.Rect.ScreenAt(.5f, .5f), out var place))
            return;
        vfx.Rect.Position = place;
        var playing = vfx.Play(Board.Grid.CellSize.X);
        if (item.vfxDelay > 0)
            await Wait.RealSeconds(item.vfxDelay);
        else
            await playing;
    }
}
