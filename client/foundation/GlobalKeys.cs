namespace Corvane;

/// <summary>Texts that many screens share.</summary>
[LocalizationPrefix("UI")]
public static class GlobalKeys
{
    public static readonly Lkey<int> LevelNumber = "Level [level]";
    public static readonly Lkey<float> Percentage = "[value]%";
    public static readonly Lkey<float, float> Relative = "[0]/[1]";
    public static readonly Lkey<float, float, LString> RelativeWithColor = "<color=[2]>[0]</color>/[1]";
    public static readonly Lkey Tryagain = "Try again";
    public static readonly Lkey ClientExceptionTitle = "Client exception";
    public static readonly Lkey ClientExceptionMessage = "There has been a technical error. Please reload the game to fix it.";
}
