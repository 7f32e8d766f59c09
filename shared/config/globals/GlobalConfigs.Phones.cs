namespace Corvane;

// Settings for versions of the game on phones. This project's client runs on computers and never reads them.
public partial class GlobalConfigs
{
    /// <summary>The text with which a phone's operating system asks players whether the game may personalize ads.</summary>
    public static readonly Lkey AttXcodePermissions = "Your data will be used to provide you a better and personalized ad experience.";

    /// <summary>The codes that the support chat uses for the languages of devices. Needed only before the game has set its own language.</summary>
    public LocaleMap? helpshiftLocales;

    /// <summary>The percentage of sessions with videos, from 0 to 100. No code uses it.</summary>
    public int PercentSessionWithVideo = 10;

    /// <summary>How strongly sounds turn with the player's head on headphones that report its rotation. A factor: 0 means not at all.</summary>
    public float spatialRate = 2;
}
