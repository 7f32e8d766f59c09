using MongoDB.Bson;
using MongoDB.Bson.Serialization;

namespace Corvane.Tests;

/// <summary>Reads, writes and edits profiles in the form in which hosts store them, for example to imitate an older build.</summary>
static class StoredProfile
{
    /// <summary>Returns a stored profile in which the documents of some modules have been edited.</summary>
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

    /// <summary>Returns the profile in its stored form.</summary>
    public static byte[] Write(ProfileData profile)
    {
        using var stream = new MemoryStream();
        Helpers.SerializeProfileData(profile, stream);
        return stream.ToArray();
    }

    public static ProfileData Read(byte[] stored) => Helpers.DeserializeProfileData(new MemoryStream(stored));
}
