namespace Corvane.Modules;

// Determines the cargo that planes bring back.
public sealed partial class Hydroplanes
{
    /// <summary>Returns the cargo of one flight.</summary>
    /// <param name="island">The island from which the plane returns.</param>
    /// <param name="random">True draws each item with its own probability. False includes all items of the island.</param>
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
        // A plane without cargo could never be unloaded, so it could never fly again.
        if (cargo.Count == 0 && island.award.MaxBy(good => good.weight) is { } likeliest)
            cargo.Add(ToStack(likeliest));
        FillUp(cargo);
        return cargo;
    }

    /// <summary>Fills the plane's empty cargo slots with single units, which are taken from slots that contain several.</summary>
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
