using System.Globalization;

namespace Corvane;

/// <summary>The roads of each block of cells, by the id of the block.</summary>
public sealed class RoadsCollection() : Collection<int, RoadBlock>(EqualityComparer<int>.Default)
{
    protected override string KeyToString(int key) => key.ToString(CultureInfo.InvariantCulture);

    protected override int StringToKey(string text) =>
        int.TryParse(text, CultureInfo.InvariantCulture, out int key) ? key : 0;
}
