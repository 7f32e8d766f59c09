namespace Corvane.Streets;

// Finds the streets of the town. The game has only one town at a time, but tools can load another one to edit it.
public sealed partial class CityBuilder
{
    /// <summary>The streets of all scenes, the oldest first. Includes those that were destroyed in this frame, which ignore <see cref="Refresh"/>.</summary>
    static readonly List<CityBuilder> BuildersList = [];

    /// <summary>Whether <see cref="Rebuild()"/> is waiting for the next frame.</summary>
    static bool s_needRebuild;

    /// <summary>Returns the streets of the town, or null if there are none. If there are several towns, returns those that were created first.</summary>
    /// <param name="onlyEditables">Whether to ignore the streets of the running game.</param>
    public static CityBuilder? GetBuilder(bool onlyEditables = false)
    {
        // Uses no lambda, because this method can be called in every frame, and a lambda would allocate memory.
        foreach (var builder in BuildersList)
            if (!builder.IsDestroyed && !(onlyEditables && builder.Object.Scene is { IsPlaying: true }))
                return builder;
        return null;
    }

    /// <summary>Draws the streets of all scenes again in the next frame. If that is already planned, does nothing and completes immediately.</summary>
    public static async Task Rebuild()
    {
        if (s_needRebuild)
            return;
        s_needRebuild = true;
        using (new Finally(() => s_needRebuild = false))
            await 0f; // the next frame
        RebuildNow();
    }

    public static void RebuildNow() => BuildersList.ForEach(builder => builder.Refresh());

    static void AddBuilder(CityBuilder builder)
    {
        BuildersList.Add(builder);
        builder.Own(() => BuildersList.Remove(builder));
    }
}
