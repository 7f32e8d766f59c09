namespace Corvane;

/// <summary>What the system says when it asks the player for a permission. Builds for phones take the texts from the content; the names are the system's.</summary>
public static class IOSLocalize
{
    public static readonly Lkey NSUserTrackingUsageDescription = "Your data will be used to show you ads that fit you better.";
    public static readonly Lkey NSPhotoLibraryUsageDescription = "So that you can attach pictures when you write to our support.";
    public static readonly Lkey NSMotionUsageDescription = "Allow this to hear the game's music and sounds around you.";
}
