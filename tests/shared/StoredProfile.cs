using MongoDB.Bson;
using MongoDB.Bson.Serialization;

namespace Corvane.Tests;

/// <summary>Makes profiles as older builds have stored them.</summary>
static class StoredProfile
{
    /// <summary>The profile with changes to the documents of some modules.</summary>
    public static byte[] Edit(byte[] stored, Action<BsonDocument> edit, params string[] modules)
    {
        var profile = Helpers.DeserializeProfileData(new MemoryStream(stored));
        foreach (string module in modules)
        {
            var document = BsonSerializer.Deserialize<BsonDocument>(profile[module]);
            edit(document);
            profile[module] = document.ToBson();
        }
        using var stream = new MemoryStream();
        Helpers.SerializeProfileData(profile, stream);
        return stream.ToArray();
    }
}
