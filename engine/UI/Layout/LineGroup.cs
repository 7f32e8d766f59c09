namespace Engine;

/// <summary>The common base of <see cref="Row"/> and <see cref="Column"/>.</summary>
public abstract class LineGroup : LayoutGroup
{
    // For more children than this, the layout of a row or column allocates memory.
    private protected const int UsualCount = 64;

    public float Gap { get; set => Set(ref field, value); }

    /// <summary>Whether all children get the full height of the row, or the full width of the column.</summary>
    public bool Stretches { get; set => Set(ref field, value); }

    public bool Reversed { get; set => Set(ref field, value); }

    private protected float Gaps(int count) => Gap * Math.Max(0, count - 1);

    /// <summary>Returns the height of a child in a row, or the width of a child in a column.</summary>
    private protected float Across(UIRect child, NeededLength needs, float available) => Stretches || child.Stretches ? available : needs.Within(available);

    /// <summary>Divides the available length: unused space goes to children that grow, and if space is missing, all shrink, at most to their minimum.</summary>
    private protected static void Share(float available, ReadOnlySpan<NeededLength> needs, ReadOnlySpan<float> grow, Span<float> sizes)
    {
        var all = default(NeededLength);
        float growing = 0;
        for (int i = 0; i < needs.Length; i++)
        {
            all += needs[i];
            growing += grow[i];
        }
        float left = available - all.Preferred;
        float shrinkable = all.Preferred - all.Min;
        for (int i = 0; i < needs.Length; i++)
        {
            sizes[i] = needs[i].Preferred;
            if (left > 0 && growing > 0)
                sizes[i] += left * grow[i] / growing;
            else if (left < 0 && shrinkable > 0)
                sizes[i] -= (needs[i].Preferred - needs[i].Min) * MathF.Min(1, -left / shrinkable);
        }
    }

    private protected static float Sum(ReadOnlySpan<float> sizes)
    {
        float sum = 0;
        foreach (float size in sizes)
            sum += size;
        return sum;
    }
}
