namespace Corvane;

public class ExpansionRequirements
{
    public ItemStack[] cost = [];
    public BasicPrerequisites prerequisites = new();

    /// <summary>Asks for anything at all.</summary>
    public virtual bool Exists => cost.Length > 0 || prerequisites.Exists;
}

public class FarmExpansionRequirements : ExpansionRequirements
{
    /// <summary>From buying the area until it is cleared.</summary>
    public Duration time;

    public override bool Exists => base.Exists || !time.IsZero;
}
