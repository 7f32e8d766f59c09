using Corvane.Gui.Shell;

namespace Corvane.Gui.Farm;

/// <summary>The counter on the main screen that shows how full the barn is. Collected items fly to it.</summary>
public sealed class StorageCount : CounterWidget<Inventory>, IGoodsCounter
{
    readonly Counter _counter = new("farmBarn", 214) { Clicked = () => ScreenController.Screen<InventoryScreen>().Show().Forget() };

    public StorageCount()
    {
        Rect.Size = _counter.Rect.Size;
        Children = [_counter];
    }

    protected override Image Picture => _counter.Picture;

    public override bool IsTarget(ItemStack stack) => stack.stackType == StackType.Item;

    protected override void UpdateData()
    {
        int storage = FakeInventory.Storage;
        _counter.Text = $"{storage}/{Module.storageLimit}";
        _counter.Level = storage / (float)Module.storageLimit;
    }
}
