namespace Corvane;

/// <summary>What it takes to open an area.</summary>
public class ExpansionRequirements
{
    /// <summary>Columns of the designers' sheets.</summary>
    public enum Columns
    {
        Time,
        Prerequisites,
        Cost,
    }

    [SheetColumn(Columns.Cost)]
    public ItemStack[] cost = [];

    [SheetColumn(Columns.Prerequisites)]
    public BasicPrerequisites prerequisites = new();

    /// <summary>Asks for anything at all.</summary>
    public virtual bool Exists => cost.Length > 0 || prerequisites.Exists;
}

/// <inheritdoc/>
public class FarmExpansionRequirements : ExpansionRequirements
{
    /// <summary>From buying the area until it is cleared.</summary>
    [SheetColumn(Columns.Time)]
    public Duration time;

    public override bool Exists => base.Exists || !time.IsZero;
}
