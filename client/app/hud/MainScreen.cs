namespace Corvane.Gui;

/// <summary>What lies over the world for as long as the game runs.</summary>
public sealed class MainScreen : UIScreen
{
    public override bool BlocksWorld => false;
}
