namespace Corvane;

/// <summary>A required player level and a required population of the town. 0 means no requirement.</summary>
public class BasicPrerequisites : IHasPrerequisites
{
    /// <summary>The columns of this class in the designers' spreadsheets.</summary>
    public enum Columns
    {
        Level,
        Population,
    }

    [SheetColumn(Columns.Level)]
    public int level;

    [SheetColumn(Columns.Population)]
    public int population;

    public bool Exists => level >= 1 || population > 0;

    public Requirement? GetRequirement() => Requirement.Level(level, CompareType.GreaterOrEqual) + Requirement.Population(population);
}
