namespace Corvane;

/// <summary>Given when a stored farm map is brought up to date past a version.</summary>
public class MigrationReward
{
    public int moduleVersion;
    public ItemStack[] awards = [];
}
