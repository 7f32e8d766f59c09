namespace Corvane.Modules;

public sealed partial class Status
{
    /// <summary>Saves the current time, so that the next login can detect that the device's clock was ahead and has been set back.</summary>
    /// <remarks>This matters only if the server runs in the game itself and so uses the device's clock.</remarks>
    public sealed class NoteTime : Request
    {
        public override bool allowOfflineExecution => false;

        protected override void Process(Status status) => status.notedTime = status.GetRealtime();
    }
}
