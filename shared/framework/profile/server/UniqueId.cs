using MongoDB.Bson;

namespace Corvane;

/// <summary>Creates unique ids. They are different each time, so the results of predicted requests must not depend on them.</summary>
static class UniqueId
{
    /// <summary>Creates an id for a profile, for one of its states or for a session.</summary>
    public static string NewHash() => ObjectId.GenerateNewId().ToString();

#pragma warning disable RS0030 // The results of predicted requests never depend on this value.
    public static string NewUuid() => Guid.NewGuid().ToString();
#pragma warning restore RS0030
}
