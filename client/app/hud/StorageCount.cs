using Corvane.Kit;
using Corvane.Modules;

namespace Corvane.Gui;

/// <summary>How full the barn is.</summary>
public sealed class StorageCount : ProfileWidget<Inventory>
{
    readonly Counter _counter = new("farmBarn", 214);

    public StorageCount()
    {
        Rect.Size = _counter.Rect.Size;
        Children = [_counter];
    }

    protected override void UpdateData()
    {
        _counter.Text = $"{Module.storage}/{Module.storageLimit}";
        _counter.Level = Module.storage / (float)Module.storageLimit;
    }
}
