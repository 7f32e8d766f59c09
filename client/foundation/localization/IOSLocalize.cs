namespace Corvane;

/// <summary>The texts with which a phone's operating system asks the player for permissions. The names are prescribed by that system.</summary>
public static class IOSLocalize
{
    public static readonly Lkey NSUserTrackingUsageDescription = "Your data will be used to show you ads that suit you better.";
    public static readonly Lkey NSPhotoLibraryUsageDescription = "So that you can attach pictures when you write to support.";
    public static readonly Lkey NSMotionUsageDescription = "Allow this to hear the game's music and sounds around you.";
}
