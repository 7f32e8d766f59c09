using System.Diagnostics.CodeAnalysis;

namespace Corvane.Modules;

// Wallet, clock and connection of the player.
public sealed partial class Cheat
{
    /// <summary>Gives things, whether there is room for them or not.</summary>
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

    /// <summary>Moves or stops the player's clock. Both values are replaced.</summary>
    public sealed class UpdateTimeDiff : ModuleChangeRequest<Status>
    {
        public Duration diff;

        /// <summary>The clock stands there; null lets it run.</summary>
        public Timestamp frozenTime;

        protected override void ChangeProcess(Status status) => (status.timeDiff, status.frozenTime) = (diff, frozenTime);
    }

    /// <summary>Puts stored modules in the place of the player's own. Those that the record lacks stay.</summary>
    public sealed class ResetProfile : CheatRequest
    {
        /// <summary>A profile as its file holds it.</summary>
        public byte[]? bytes;

        public override bool allowOfflineExecution => false;

        protected override void CheatProcess(Cheat cheat)
        {
            if (bytes == null)
                Fail("There is no profile to take over");
            (Profile.current as ServerProfile)?.UpdateFromExternalSources(Helpers.DeserializeProfileData(new MemoryStream(bytes)));
        }
    }

    /// <summary>Asks the server to answer late.</summary>
    public sealed class SetResponseDelay : CheatRequest
    {
        const int milliseconds = 1000;

        /// <summary>Seconds.</summary>
        public float delay;

        protected override void CheatProcess(Cheat cheat) => cheat.debugDelay = (int)(delay * milliseconds);
    }

    /// <summary>Ends the connection as a bad line would.</summary>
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
