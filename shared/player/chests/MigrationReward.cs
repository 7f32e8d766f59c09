namespace Corvane;

/// <summary>A reward for players whose farm was saved in an older format than version <see cref="moduleVersion"/>.</summary>
public class MigrationReward
{
    public int moduleVersion;
    public ItemStack[] awards = [];
}
