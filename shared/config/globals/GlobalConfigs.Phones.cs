namespace Corvane;

// Settings for versions of the game on phones. This project's client, which runs on computers, never reads them. They exist so that the same content files can
// configure all versions: a setting without a field here would be an error.
public partial class GlobalConfigs
{
    /// <summary>The text with which a phone's operating system asks players whether the game may personalize ads.</summary>
    public static readonly Lkey AttXcodePermissions = "Your data will be used to provide you a better and personalized ad experience.";

    /// <summary>The codes that the support chat uses for the languages of devices. Needed only before the game has set its own language.</summary>
    public LocaleMap? helpshiftLocales;

    /// <summary>The percentage of sessions with videos, from 0 to 100. It isn't defined which videos these are, because no code uses the value yet.</summary>
    public int PercentSessionWithVideo = 10;

    /// <summary>How strongly sounds turn with the player's head on headphones that report its rotation. A factor: 0 means not at all.</summary>
    public float spatialRate = 2;
}
