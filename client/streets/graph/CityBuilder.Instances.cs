namespace Corvane.Streets;

// Finds the streets of the town. The game has them in one scene at a time. Only tools load several towns.
public sealed partial class CityBuilder
{
    /// <summary>The streets of all scenes, the oldest first. Includes those that were destroyed in this frame, which ignore <see cref="Refresh"/>.</summary>
    static readonly List<CityBuilder> BuildersList = [];

    /// <summary>Whether <see cref="Rebuild()"/> is waiting for the next frame.</summary>
    static bool s_needRebuild;

    /// <summary>Returns the oldest streets that still exist, or null. In the game, there are no others.</summary>
    /// <param name="onlyEditables">Whether to return only streets that are being edited, not those of the running game.</param>
    public static CityBuilder? GetBuilder(bool onlyEditables = false)
    {
        // Uses no lambda, because this method can be called in every frame, and a lambda would allocate memory.
        foreach (var builder in BuildersList)
            if (!builder.IsDestroyed && !(onlyEditables && builder.Object.Scene is { IsPlaying: true }))
                return builder;
        return null;
    }

    /// <summary>Draws the streets of all scenes again in the next frame. Further calls before that do nothing, and complete immediately.</summary>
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

    /// <summary>Makes streets available to <see cref="GetBuilder"/> until they are destroyed.</summary>
    static void AddBuilder(CityBuilder builder)
    {
        BuildersList.Add(builder);
        builder.Own(() => BuildersList.Remove(builder));
    }
}
