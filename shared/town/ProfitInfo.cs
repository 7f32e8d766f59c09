namespace Corvane;

/// <summary>Something that increases the town's population or prosperity.</summary>
public interface IProfitable
{
    IEnumerable<ProfitInfo> GetProfitInfo();
}

/// <summary>An increase of the town's population or prosperity.</summary>
public readonly record struct ProfitInfo(Requirement.Type type, int value)
{
    /// <summary>Returns the increases of population and prosperity, without those that are 0.</summary>
    public static IEnumerable<ProfitInfo> Get(int population, int prosperity)
    {
        if (population > 0)
            yield return new(Requirement.Type.Population, population);
        if (prosperity > 0)
            yield return new(Requirement.Type.Prosperity, prosperity);
    }
}
