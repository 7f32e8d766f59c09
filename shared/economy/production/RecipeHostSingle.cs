namespace Corvane;

/// <summary>A building that produces one thing at a time.</summary>
public class RecipeHostSingle : RecipeHost
{
    /// <summary>The running recipe; none when the building is empty.</summary>
    internal FileId recipe;

    internal Timestamp start;

    /// <summary>Fixed when the recipe starts, so later changes of the rules don't touch it.</summary>
    internal Duration duration;
}
