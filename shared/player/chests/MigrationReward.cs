namespace Corvane;

/// <summary>A reward for players whose saved farm is converted to the format of <see cref="moduleVersion"/>.</summary>
public class MigrationReward
{
    public int moduleVersion;
    public ItemStack[] awards = [];
}
