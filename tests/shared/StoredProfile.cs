using MongoDB.Bson;
using MongoDB.Bson.Serialization;

namespace Corvane.Tests;

/// <summary>Profiles as hosts store them, also as older builds did.</summary>
static class StoredProfile
{
    /// <summary>The profile with changes to the documents of some modules.</summary>
    public static byte[] Edit(byte[] stored, Action<BsonDocument> edit, params string[] modules)
    {
        var profile = Read(stored);
        foreach (string module in modules)
        {
            var document = BsonSerializer.Deserialize<BsonDocument>(profile[module]);
            edit(document);
            profile[module] = document.ToBson();
        }
        return Write(profile);
    }

    /// <summary>The form in which a host keeps it.</summary>
    public static byte[] Write(ProfileData profile)
    {
        using var stream = new MemoryStream();
        Helpers.SerializeProfileData(profile, stream);
        return stream.ToArray();
    }

    public static ProfileData Read(byte[] stored) => Helpers.DeserializeProfileData(new MemoryStream(stored));
}
