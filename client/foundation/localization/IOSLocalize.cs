namespace Corvane;

/// <summary>What the system says when it asks the player for a permission. Builds for phones take the texts from the content; the names are the system's.</summary>
public static class IOSLocalize
{
    public static readonly Lkey NSUserTrackingUsageDescription = "Your data will be used to provide you a better and personalized ad experience.";
    public static readonly Lkey NSPhotoLibraryUsageDescription = "We need to access photos library to allow users manually pick images meant to be sent as attachment for help and support reasons.";
    public static readonly Lkey NSMotionUsageDescription = "Tap OK to enable Spatial Audio for music and sounds in the game";
}
