namespace Corvane.Streets;

// Finds the streets of the current scene. Tools also load towns for editing, so several scenes can have streets at the same time.
public sealed partial class CityBuilder
{
    /// <summary>The streets of all scenes. Those that were destroyed in the current frame can still be among them.</summary>
    static readonly List<CityBuilder> BuildersList = [];

    /// <summary>Whether <see cref="Rebuild()"/> is waiting for the next frame.</summary>
    static bool s_needRebuild;

    /// <summary>Returns the streets of the current scene, or null if it has none.</summary>
    /// <param name="onlyEditables">Whether to return only streets that are being edited, not those of the running game.</param>
    public static CityBuilder? GetBuilder(bool onlyEditables = false)
    {
        // Uses no lambda, because this method can be called in every frame, and a lambda would allocate memory.
        foreach (var builder in BuildersList)
            if (!builder.IsDestroyed && !(onlyEditables && builder.Object.Scene is { IsPlaying: true }))
                return builder;
        return null;
    }

    /// <summary>Draws the streets of all scenes again in the next frame. Further calls before that have no effect.</summary>
    public static async Task Rebuild()
    {
        if (s_needRebuild)
            return;
        s_needRebuild = true;
        using (new Finally(() => s_needRebuild = false))
            await 0f;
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
