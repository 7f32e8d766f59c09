using MongoDB.Bson;

namespace Corvane.Tests;

/// <summary>A module for tests, with requests of different kinds.</summary>
[ModuleVersion(2)]
sealed class Ledger : Module<Ledger>, IServerEventObserver<Ledger.Deposited>
{
    /// <summary>The number of <see cref="coins"/> in a new profile.</summary>
    public const int StartingCoins = 10;

    public int coins { get; internal set; }

    /// <summary>The sum of all deposits, which the module calculates from its own events.</summary>
    public int deposited { get; internal set; }

    public OrderedHashSet<string> notes { get; internal set; } = [];

    /// <summary>A secret, because its name contains "token". Logs must mask it.</summary>
    public string? loginToken { get; internal set; }

    /// <summary>A record, which is stored as its id. In damaged profiles, no record with this id exists.</summary>
    public ItemData? favourite { get; internal set; }

    public override void ServerCreate() => coins = StartingCoins;

    public override void Deserialize(SerializeMode mode) => notes ??= [];

    public bool Event(Deposited data)
    {
        deposited += data.Amount;
        return true;
    }

    /// <summary>Converts documents of version 1, whose number of coins must be multiplied by 10. Fails if the balance is negative.</summary>
    protected override void MigrateInternal(int version, RawBsonDocument source)
    {
        coins *= 10;
        if (coins < 0)
            throw new InvalidDataException("Negative balance");
    }

    public readonly record struct Deposited(int Amount) : IServerEvent;

    /// <summary>Notifies its listeners only of changes to <see cref="coins"/>.</summary>
    public sealed class CoinObserver : Filter<CoinObserver>
    {
        public override int GetValue() => module.coins;
    }

    public sealed class Deposit : Request
    {
        public int amount;
        public string? note;

        protected override void Process(Ledger ledger)
        {
            // The check comes after the changes, so that a refused request has something to undo.
            ledger.coins += amount;
            if (note != null)
                ledger.notes.Add(note);
            if (amount < 0)
                Fail("The amount of a deposit must not be negative");
            DispatchServerEvent(new Deposited(amount));
        }
    }

    public sealed class Balance : Response
    {
        public int coins;
    }

    public sealed class Withdraw : Request<Balance>
    {
        public int amount;

        protected override void Process(Ledger ledger, Balance response)
        {
            ledger.coins -= amount;
            response.coins = ledger.coins;
        }
    }

    /// <summary>Adds coins after an await, so that this happens on another thread.</summary>
    public sealed class SlowDeposit : AsyncRequest<Balance>
    {
        public int amount;

        /// <summary>Not used by the request. It shows whether logs also mask the secrets in requests.</summary>
        public string? loginToken;

        protected override async Task Process(Ledger ledger, Balance response)
        {
            await Task.Yield();
            // Finds the module again through the thread's current profile, which must still be this player's after the await.
            Instance.coins += amount;
            response.coins = ledger.coins;
        }
    }

    /// <summary>Reads another player's balance with a read-only command, and raises this player's balance to it.</summary>
    public sealed class Compare : AsyncRequest<Balance>
    {
        /// <summary>The other player. The test sets it, because requests can't contain a profile. Tests that run at the same time don't share it.</summary>
        internal static readonly AsyncLocal<IPlayerReadonlyContext?> Other = new();

        protected override async Task Process(Ledger ledger, Balance response)
        {
            var other = await Other.Value!.Handle(new ReadBalance());
            Instance.coins = Math.Max(Instance.coins, other!.coins);
            response.coins = Instance.coins;
        }
    }

    /// <summary>Returns the balance, and then changes it. This change must be lost, because the command gets a copy of the profile.</summary>
    public sealed class ReadBalance : ReadonlyCommand<Balance>
    {
        protected override void Process(ServerProfile profile, Balance result) =>
            result.coins = From(profile).coins++;
    }
}
