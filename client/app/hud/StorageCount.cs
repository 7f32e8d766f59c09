/*
 * Shows the stored amount against the profile's limit, as text and as a fill level. The amount
 * comes from the fake inventory, whose changes also trigger `UpdateData`. Flying goods only punch
 * the picture when they land and don't touch the number.
 */
using Corvane.Kit;
using Corvane.Modules;

namespace Corvane.Gui;

/// <summary>How full the barn is. All goods fly there.</summary>
public sealed class StorageCount : ProfileWidget<Inventory>, ICounter
{
    readonly Counter _counter = new("farmBarn", 214);
    Tween? _punch;

    public StorageCount()
    {
        Rect.Size = _counter.Rect.Size;
        Children = [_counter];
    }

    public bool IsTarget(ItemStack stack) => stack.stackType == StackType.Item;

    public void PrepareFly(ItemStack stack) { }

    public void StartFly(ItemStack stack) { }

    public void EndFly(ItemStack stack)
    {
        _punch?.Kill();
        _punch = DropSystem.GetPunchTween(_counter.Picture);
    }

    public Vector2 GetFlyDestination() => _counter.Picture.Rect.ScreenAt(.5f, .5f);

    protected override void OnEnable()
    {
        base.OnEnable();
        FakeInventory.OnChanged += UpdateData;
        OwnWhileEnabled(() => FakeInventory.OnChanged -= UpdateData);
    }

    protected override void UpdateData()
    {
        int storage = FakeInventory.Storage;
        _counter.Text = $"{storage}/{Module.storageLimit}";
        // The cast keeps the fraction: 45 of 60 gives .75, where whole numbers would give 0.
        _counter.Level = storage / (float)Module.storageLimit;
    }
}
