namespace Corvane;

/// <summary>Expansions that are opened for free in profiles from an older version.</summary>
public class FarmExpansionMigration
{
    public int moduleVersion;
    public ExpansionId[] opened = [];
}
