namespace Corvane.Client.Tests;

/// <summary>Tells which step of a tutorial is running. Recognises steps by the labels that they have for analytics.</summary>
static class CurrentStep
{
    public static bool IsSowing => Has("Plant wheat");
    public static bool IsOpeningOrderBoard => Has("Open orderboard");
    public static bool IsSelectingOrder => Has("Select order");
    public static bool IsOpeningFeedMill => Has("Tap FeedMill");
    public static bool IsExplainingGoldenPass => Has("Show golden ticket");

    static bool Has(string label) => TutorialSystem.currentStep?.trackLabel == label;
}
