using System.Diagnostics.CodeAnalysis;

namespace Corvane.Modules;

// Cheats for the player's wallet, clock and connection.
public sealed partial class Cheat
{
    /// <summary>Gives stacks to the player, even if the barn has no room for them.</summary>
    public sealed class Award : ModuleChangeRequest<Inventory>
    {
        public List<ItemStack> values = [];

        protected override void ChangeProcess(Inventory inventory) => inventory.Award(values, checkStorage: false, TransactionSource.Cheat);
    }

    public sealed class Spend : ModuleChangeRequest<Inventory>
    {
        public List<ItemStack> values = [];

        protected override void ChangeProcess(Inventory inventory) => inventory.Spend(values, TransactionSource.Cheat);
    }

    /// <summary>Shifts or stops the player's clock. Each request replaces both settings, so a request without values resets the clock.</summary>
    public sealed class UpdateTimeDiff : ModuleChangeRequest<Status>
    {
        public Duration diff;

        /// <summary>The time at which the clock stands still, or <see cref="Timestamp.Null"/> to let it run.</summary>
        public Timestamp frozenTime;

        protected override void ChangeProcess(Status status) => (status.timeDiff, status.frozenTime) = (diff, frozenTime);
    }

    /// <summary>Replaces the player's modules with those of a saved profile. Modules that the saved profile lacks stay unchanged.</summary>
    public sealed class ResetProfile : CheatRequest
    {
        /// <summary>The content of the file with the saved profile.</summary>
        public byte[]? bytes;

        public override bool allowOfflineExecution => false;

        protected override void CheatProcess(Cheat cheat)
        {
            if (bytes == null)
                Fail("The request contains no profile");
            (Profile.current as ServerProfile)?.UpdateFromExternalSources(Helpers.DeserializeProfileData(new MemoryStream(bytes)));
        }
    }

    /// <summary>Makes the server delay its responses.</summary>
    public sealed class SetResponseDelay : CheatRequest
    {
        const int milliseconds = 1000;

        /// <summary>The delay of each response, in seconds.</summary>
        public float delay;

        protected override void CheatProcess(Cheat cheat) => cheat.debugDelay = (int)(delay * milliseconds);
    }

    /// <summary>Ends the connection unexpectedly, as a bad network would.</summary>
    public sealed class Disconnect : Request
    {
        public override bool allowOfflineExecution => false;

        [DoesNotReturn]
        protected override void Process(Cheat cheat)
        {
            MarkCheater();
            throw new UnexpectedDisconnectException();
        }
    }
}
