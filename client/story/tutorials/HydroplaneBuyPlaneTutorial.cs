namespace Corvane.Story;

/// <summary>Shows where a second plane can be had, when the first one has come home. It has nothing to say yet.</summary>
public static class HydroplaneBuyPlaneTutorial
{
    public static void TryStart() { }
}
