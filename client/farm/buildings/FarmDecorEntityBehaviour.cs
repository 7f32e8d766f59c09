using Corvane.Gui.World;

namespace Corvane.Farm;

/// <summary>Something that only looks nice. Tapped, it says what it is.</summary>
public sealed class FarmDecorEntityBehaviour : BuildingEntityBehaviour
{
    protected override void OnTapBuilt() => SimpleBubble.ShowOver(this, Data.caption);
}
