using System.Globalization;

namespace Corvane;

/// <summary>How many times the player has bought each offer of an event's shop, by the offer's index.</summary>
public sealed class ShopHistoryCollection() : Collection<int, int>(EqualityComparer<int>.Default)
{
    protected override string KeyToString(int key) => key.ToString(CultureInfo.InvariantCulture);

    protected override int StringToKey(string text) => int.Parse(text, CultureInfo.InvariantCulture);
}
