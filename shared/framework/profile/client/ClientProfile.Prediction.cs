namespace Corvane;

// Predicts the results of requests, so that the player doesn't have to wait for the server. The server later runs the same requests on its own profile.
public sealed partial class ClientProfile
{
    /// <summary>Runs a request on this profile and returns the response that the server should give. If the request fails, its changes are undone.</summary>
    /// <param name="request">The request, which must already be marked as executed offline.</param>
    /// <param name="message">The message that contains the request. This method sets its <see cref="SharedMessage.PostHash"/>.</param>
    public SharedMessage Predict(RequestBase request, SharedMessage message)
    {
        string? hashBefore = hash;
        message.PostHash = UniqueId.NewHash();
        var reply = new SharedMessage { Id = message.Id, GameSessionTime = message.GameSessionTime };
        BeginCaptureForClientChanges();
        try
        {
            request.PerformOffline(message, reply); // Also gives the profile the new hash.
            reply.ProfileData = EndCaptureForClientChanges();
        }
        catch
        {
            RevertCapturedChanges();
            hash = hashBefore;
            throw;
        }
        reply.PreHash = message.PreHash;
        reply.PostHash = message.PostHash;
        foreach (string name in reply.ProfileData.Data!.Keys)
            GetModule(name, readOnly: true).NotifyChanges();
        return reply;
    }

    /// <summary>Starts recording which modules change.</summary>
    public void BeginCaptureForClientChanges()
    {
        BeginChange();
        foreach (var module in activeModules.Values)
            module.markedAsDirty = false;
    }

    /// <summary>Stores the modules that have changed since <see cref="BeginCaptureForClientChanges"/> in the profile, and returns their documents.</summary>
    public ProfileData EndCaptureForClientChanges()
    {
        // Serialize all modules before storing any. If one fails, RevertCapturedChanges needs the old documents of all of them.
        var written = new List<(string name, byte[] document)>();
        foreach (var module in activeModules.Values)
        {
            if (!module.markedAsDirty)
                continue;
            byte[]? stored = source[module.name];
            byte[] document = WriteModule(module, stored);
            // If nothing has changed, WriteModule returns the stored array itself, so it is enough to compare the references.
            if (document != stored)
                written.Add((module.name, document));
        }

        var patch = new ProfileData { Id = source.Id, Hash = source.Hash, Data = new() };
        foreach (var (name, document) in written)
            source[name] = patch[name] = document;
        return patch;
    }

    /// <summary>Undoes all changes since <see cref="BeginCaptureForClientChanges"/>, instead of storing them.</summary>
    void RevertCapturedChanges()
    {
        foreach (var module in activeModules.Values)
            if (module.markedAsDirty)
                RestoreModule(module);
    }
}
