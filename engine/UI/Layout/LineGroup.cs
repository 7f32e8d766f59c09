namespace Engine;

/// <summary>What <see cref="Row"/> and <see cref="Column"/> share.</summary>
public abstract class LineGroup : LayoutGroup
{
    // Longer lines allocate while they are laid out.
    private protected const int UsualCount = 64;

    public float Gap { get; set => Set(ref field, value); }

    /// <summary>Gives children the full size across the line.</summary>
    public bool Stretches { get; set => Set(ref field, value); }

    public bool Reversed { get; set => Set(ref field, value); }

    private protected float Gaps(int count) => Gap * Math.Max(0, count - 1);

    /// <summary>Size across the line.</summary>
    private protected float Across(UIRect child, Room needs, float available) => Stretches || child.Stretches ? available : needs.Within(available);

    /// <summary>Shares the room among the children: what is left over goes to those that grow, what is missing is taken from those that can shrink.</summary>
    private protected static void Share(float available, ReadOnlySpan<Room> needs, ReadOnlySpan<float> grow, Span<float> sizes)
    {
        var all = default(Room);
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
