namespace Corvane.Gui.Trade;

/// <summary>A buoy that keeps the place of a ship or plane on its screen while it is away.</summary>
sealed class Buoy : UIPrefabView
{
    public Buoy()
    {
        IsOnWater = true;
        Set(new AssetReferenceGameObject { guid = "buoy" });
        this.Bob();
    }
}
