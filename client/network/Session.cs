using MongoDB.Bson;

namespace Corvane.Network;

/// <summary>One run of the game in the eyes of the server, across reconnects.</summary>
public static class Session
{
    public static string Id { get; private set; } = "";

    public static void New() => Id = ObjectId.GenerateNewId().ToString();
}
