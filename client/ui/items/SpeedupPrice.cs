using Corvane.Kit;

namespace Corvane.Gui;

public static class SpeedupPrice
{
    /// <summary>The diamonds that end a wait, on the button that does it: "Free" for the last moments.</summary>
    public static void ShowSpeedupCost(this BlockButton button, int cash)
    {
        button.Icon = cash > 0 ? "cash" : null;
        button.Price = cash > 0 ? $"{cash:N0}" : $"{GlobalKeys.Free}";
    }
}
