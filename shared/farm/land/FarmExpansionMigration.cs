namespace Corvane;

/// <summary>Areas that open by themselves in profiles stored by an older version.</summary>
public class FarmExpansionMigration
{
    public int moduleVersion;
    public ExpansionId[] opened = [];
}
