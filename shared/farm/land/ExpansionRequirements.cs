namespace Corvane;

/// <summary>The price and conditions of an expansion.</summary>
public class ExpansionRequirements
{
    /// <summary>The columns of this class in the designers' spreadsheets.</summary>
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

    /// <summary>Whether the expansion has a price or conditions.</summary>
    public virtual bool Exists => cost.Length > 0 || prerequisites.Exists;
}

/// <inheritdoc/>
public class FarmExpansionRequirements : ExpansionRequirements
{
    /// <summary>The time that it takes to clear the expansion after the purchase.</summary>
    [SheetColumn(Columns.Time)]
    public Duration time;

    public override bool Exists => base.Exists || !time.IsZero;
}
