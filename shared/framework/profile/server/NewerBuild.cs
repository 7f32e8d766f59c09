using MongoDB.Bson;

namespace Corvane;

/// <summary>Detects profiles that a newer build has stored. The running build would delete the data that it doesn't know.</summary>
public static class NewerBuild
{
    /// <summary>Throws if a newer build has stored the profile.</summary>
    /// <exception cref="DowngradeException">The profile is newer than the code.</exception>
    public static void Refuse(ProfileData profile)
    {
        if (FindTrace(profile) is { } trace)
            throw new DowngradeException($"A newer build has stored the profile: {trace}");
    }

    /// <summary>Returns a text about the first evidence that a newer build has stored the profile, or null if there is none.</summary>
    /// <remarks>A module without a class proves nothing by itself: old profiles contain modules that were removed later.</remarks>
    static string? FindTrace(ProfileData profile)
    {
        int build = SharedLogicCore.Instance?.Version?.PipelineId ?? 0;
        int storedBy = ReadNumber(profile["Status"], nameof(IStatusModule.serverVersion));
        if (storedBy > build)
            return $"build {storedBy}, while this is build {build}";
        foreach (var (name, document) in profile.Data!)
        {
            if (Module.GetModuleType(name) is not { } type)
            {
                if (storedBy == build)
                    return $"this build has no module {name}";
            }
            else if (ReadNumber(document, "v") is var version && version > ReflectionInitialization.GetModuleVersion(type))
            {
                return $"module {name} has version {version}";
            }
        }
        return null;
    }

    static int ReadNumber(byte[]? document, string name) => document == null ? 0 : new RawBsonDocument(document).GetValue(name, 0).ToInt32();
}
