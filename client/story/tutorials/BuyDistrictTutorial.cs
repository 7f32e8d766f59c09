namespace Corvane.Story;

/// <summary>Leads the player to a district that they can open. It has nothing to say yet.</summary>
public static class BuyDistrictTutorial
{
    public static void Start() { }
}
