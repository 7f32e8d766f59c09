namespace Corvane.Gui.Spending;

/// <summary>A picture of coins or diamonds. For larger packages of the bank, it shows sacks, crates and chests.</summary>
public sealed class CurrencyPile : UIComponent
{
    /// <summary>The parts of each picture, for the smallest package first: end of the icon's name, offset from the centre, size and angle in degrees.</summary>
    static readonly (string Icon, float X, float Y, float Size, float Turn)[][] Piles =
    [
        [("", -34, -6, 96, 12), ("", 36, -14, 108, -8)],
        [("", 0, 34, 92, 0), ("", -62, -14, 96, 14), ("", 62, -12, 92, -14), ("", 2, -26, 108, 4)],
        [("Sack", 6, 14, 180, 0), ("", -74, -42, 84, 12), ("", 78, -46, 78, -10)],
        [("", -34, 54, 86, 14), ("", 38, 56, 86, -12), ("", 2, 66, 96, 0), ("Crate", 0, -12, 186, 0), ("", 96, -52, 72, -12)],
        [("Chest", 0, 14, 208, 0), ("", -44, 24, 80, 14), ("", 44, 24, 80, -14), ("", 0, 32, 92, 0), ("ChestFront", 0, 14, 208, 0), ("", -98, -54, 70, 10)],
        [
            ("Sack", -108, 18, 138, 6), ("Crate", 108, 12, 140, 0), ("Chest", 0, 18, 222, 0), ("", -50, 32, 84, 14), ("", 50, 32, 84, -14),
            ("", 0, 48, 104, 0), ("ChestFront", 0, 18, 222, 0), ("", -112, -54, 72, 10), ("", 104, -56, 78, -10), ("", 66, -66, 64, 8)
        ],
    ];

    /// <param name="rank">The number of smaller packages in the bank. A higher rank shows a larger pile.</param>
    public CurrencyPile(CurrencyType currency, int rank)
    {
        bool isCash = currency == CurrencyType.Cash;
        Rect.Size = new(196);
        With = [new ShapeImage { Shape = new PlateShape(isCash ? Color.Hex(0xEFE4FA) : Color.Hex(0xFFF0C9), 98), TakesPointers = false }];
        foreach (var (icon, x, y, size, turn) in Piles[Math.Min(rank, Piles.Length - 1)])
        {
            var part = Icons.Image((isCash ? "cash" : "money") + icon, size);
            (part.Rect.Position, part.Object.Angles) = (new(x, y + 10), new(0, 0, turn));
            this.Add(part);
        }
    }
}
