/*
 * Passes either outcome of a save to the running promotions that implement IProfileSaveHandler,
 * one after another; an exception from one stops the loop.
 */
namespace Corvane.Modules;

// Tells the running promotions whether the server has stored the profile.
public sealed partial class Promotions : IProfileSaveHandler
{
    public Task OnAfterProfileSave(ServerProfile profile) => NotifySaveHandlers(handler => handler.OnAfterProfileSave(profile));

    public Task OnFailedProfileSave() => NotifySaveHandlers(handler => handler.OnFailedProfileSave());

    async Task NotifySaveHandlers(Func<IProfileSaveHandler, Task> notify)
    {
        // Iterates over a copy, because progress may change while a handler is awaited.
        foreach (var handler in progress.Values.OfType<IProfileSaveHandler>().ToArray())
            await notify(handler);
    }
}
