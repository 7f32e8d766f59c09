namespace Corvane.Modules;

// What planes bring home.
public sealed partial class Hydroplanes
{
    /// <param name="island">Where the plane flies.</param>
    /// <param name="random">Each good comes with its own chance; otherwise all do.</param>
    public static List<AwardStack> GetAward(HydroplaneIslandData island, bool random)
    {
        var cargo = new List<AwardStack>();
        foreach (var good in island.award)
        {
            if (cargo.Count >= Config.slotCount)
                break;
            if (!random || RNG.Instance.Range(0, 100) <= good.weight)
                cargo.Add(ToStack(good));
        }
        // A plane that comes back empty could never be unloaded, and so never fly again.
        if (cargo.Count == 0 && island.award.MaxBy(good => good.weight) is { } likeliest)
            cargo.Add(ToStack(likeliest));
        FillUp(cargo);
        return cargo;
    }

    /// <summary>Spreads the goods over the free places, unit by unit.</summary>
    static void FillUp(List<AwardStack> cargo)
    {
        while (cargo.Count < Config.slotCount && cargo.Find(slot => slot.award.amount >= 2) is { } slot)
        {
            slot.award = slot.award.WithAmount(slot.award.amount - 1);
            cargo.Add(new() { award = slot.award.WithAmount(1), expForEachItem = slot.expForEachItem });
        }
    }

    static AwardStack ToStack(HydroplaneIslandData.HydroplaneAward good) => new() { award = good.award, expForEachItem = good.expForEachItem };
}
