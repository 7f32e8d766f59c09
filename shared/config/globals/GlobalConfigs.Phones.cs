namespace Corvane;

// Settings for the versions on phones. They have no effect on computers.
public partial class GlobalConfigs
{
    /// <summary>The text with which phones ask for permission to personalize ads.</summary>
    public static readonly Lkey AttXcodePermissions = "Your data will be used to provide you a better and personalized ad experience.";

    /// <summary>The language codes that the support chat uses for the game's languages.</summary>
    public LocaleMap? helpshiftLocales;

    /// <summary>The share of sessions with videos, in percent.</summary>
    public int PercentSessionWithVideo = 10;

    /// <summary>How strongly the direction of sounds changes on headphones that follow the head's movements.</summary>
    public float spatialRate = 2;
}
