namespace Corvane.Gui.Spending;

/// <summary>A picture of coins or diamonds. For larger packages of the bank, it shows sacks, crates and chests.</summary>
public sealed class CurrencyPile : UIComponent
{
    /// <summary>The parts of each picture, for the smallest package first: end of the icon's name, offset from the centre, size and angle in degrees.</summary>
    static readonly (string Icon, float X, float Y, float Size, float Angle)[][] Piles =
    [
        [("", -34, 4, 96, 12), ("", 36, -4, 108, -8)],
        [("", 0, 44, 92, 0), ("", -62, -4, 96, 14), ("", 62, -2, 92, -14), ("", 2, -16, 108, 4)],
        [("Sack", 6, 24, 180, 0), ("", -74, -32, 84, 12), ("", 78, -36, 78, -10)],
        [("", -34, 64, 86, 14), ("", 38, 66, 86, -12), ("", 2, 76, 96, 0), ("Crate", 0, -2, 186, 0), ("", 96, -42, 72, -12)],
        [("Chest", 0, 24, 208, 0), ("", -44, 34, 80, 14), ("", 44, 34, 80, -14), ("", 0, 42, 92, 0), ("ChestFront", 0, 24, 208, 0), ("", -98, -44, 70, 10)],
        [
            ("Sack", -108, 28, 138, 6), ("Crate", 108, 22, 140, 0), ("Chest", 0, 28, 222, 0), ("", -50, 42, 84, 14), ("", 50, 42, 84, -14),
            ("", 0, 58, 104, 0), ("ChestFront", 0, 28, 222, 0), ("", -112, -44, 72, 10), ("", 104, -46, 78, -10), ("", 66, -56, 64, 8)
        ],
    ];

    /// <param name="rank">The number of smaller packages in the bank. A higher rank shows a larger pile.</param>
    public CurrencyPile(CurrencyType currency, int rank)
    {
        bool isCash = currency == CurrencyType.Cash;
        Rect.Size = new(196);
        With = [new PlateShape(isCash ? Color.Hex(0xEFE4FA) : Color.Hex(0xFFF0C9), 98).Drawn()];
        foreach (var (icon, x, y, size, angle) in Piles[Math.Min(rank, Piles.Length - 1)])
        {
            var part = Icons.Image((isCash ? "cash" : "money") + icon, size).On(Anchor.Center, x, y);
            part.Object.Angles = new(0, 0, angle);
            this.Add(part);
        }
    }
}
