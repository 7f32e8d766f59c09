namespace Corvane.Modules;

public sealed partial class Status
{
    /// <summary>Notes how late it is, so that a later login can tell whether the device's clock was ahead meanwhile.</summary>
    /// <remarks>Only the server's own clock counts. One that stands elsewhere is always right, and nothing comes of the note.</remarks>
    public sealed class NoteTime : Request
    {
        public override bool allowOfflineExecution => false;

        protected override void Process(Status status) => status.notedTime = status.GetRealtime();
    }
}
