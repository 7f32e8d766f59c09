namespace Corvane.Modules;

// The stored data of the planes and their cargo.
public sealed partial class Hydroplanes
{
    /// <summary>A plane of the player.</summary>
    /// <remarks>
    /// <para>A plane is ready to fly (<see cref="IsReadyToFly"/>), then in the air (<see cref="IsFlying"/>), then back with its cargo
    /// (<see cref="IsFinishFly"/>). When the player has unloaded the whole cargo, the plane is ready again.</para>
    /// <para>While it is ready, only <see cref="lastComeBackTime"/> is set.</para>
    /// </remarks>
    [SharedSerializable]
    public sealed class Plane
    {
        /// <summary>The cargo that the plane brings, or null while it is ready to fly.</summary>
        public AwardStack[]? award { get; internal set; }

        /// <summary>The time at which the plane comes back.</summary>
        public Timestamp finishTime { get; internal set; }

        public HydroplaneIslandData? island { get; internal set; }

        /// <summary>The end of the current or last flight. Before the first flight, the time at which the player got the plane.</summary>
        public Timestamp lastComeBackTime { get; internal set; }

        public bool IsReadyToFly => finishTime.IsNull && award == null;

        public bool IsFlying => finishTime.IsActive;

        public bool IsFinishFly => !finishTime.IsNull && finishTime.Passed && award != null;

        /// <summary>The fraction of the current flight's time that has passed, from 0 to 1. 0 if the plane isn't flying.</summary>
        public float FlightProgress => IsFlying && island != null ? 1 - finishTime.TimeLeft.value / (float)Math.Max(1, island.deliveryTime.value) : 0;

        /// <summary>Whether the player has unloaded the whole cargo.</summary>
        public bool AwardDone => award?.All(slot => slot.done) == true;

        public IEnumerable<ItemStack> FullAward => award?.SelectMany(slot => slot.FullAward) ?? [];
    }

    [SharedSerializable(SharedSerializableMode.Public)]
    public sealed class AwardStack
    {
        public int expForEachItem;
        public ItemStack award;

        /// <summary>Whether the player has unloaded these items.</summary>
        public bool done;

        /// <summary>The experience that the player gets for unloading these items.</summary>
        public int Experience => WalletMath.Multiply(expForEachItem, award.amount);

        /// <summary>The items and the experience for them.</summary>
        public ItemStack[] FullAward => [award, ItemStack.Experience(Experience)];
    }
}
