namespace Corvane;

/// <summary>Something that makes the city grow.</summary>
public interface IProfitable
{
    IEnumerable<ProfitInfo> GetProfitInfo();
}

/// <summary>What the city gains.</summary>
public readonly record struct ProfitInfo(Requirement.Type type, int value)
{
    /// <summary>One entry for each of the two that is more than nothing.</summary>
    public static IEnumerable<ProfitInfo> Get(int population, int prosperity)
    {
        if (population > 0)
            yield return new(Requirement.Type.Population, population);
        if (prosperity > 0)
            yield return new(Requirement.Type.Prosperity, prosperity);
    }
}
