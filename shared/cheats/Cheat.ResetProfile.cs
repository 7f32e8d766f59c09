namespace Corvane.Modules;

public sealed partial class Cheat
{
    /// <summary>Puts stored modules in the place of the player's own. Those that the record lacks stay.</summary>
    public sealed class ResetProfile : Request
    {
        /// <summary>A profile as its file holds it.</summary>
        public byte[]? bytes;

        public override bool allowOfflineExecution => false;

        protected override void Process(Cheat cheat)
        {
            if (bytes == null)
                Fail("There is no profile to take over");
            (Profile.current as ServerProfile)?.UpdateFromExternalSources(Helpers.DeserializeProfileData(new MemoryStream(bytes)));
            Status.Instance.cheater = true;
        }
    }
}
