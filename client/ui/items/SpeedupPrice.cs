namespace Corvane.Gui;

public static class SpeedupPrice
{
    /// <summary>Shows on a button how many diamonds it costs to end a waiting time immediately. A price of 0 is shown as "Free".</summary>
    public static void ShowSpeedupCost(this BlockButton button, int cash)
    {
        button.Icon = cash > 0 ? "cash" : null;
        button.Price = cash > 0 ? $"{cash:N0}" : $"{GlobalKeys.Free}";
    }
}
