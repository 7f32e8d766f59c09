using Corvane.Modules;

namespace Corvane.Client.Tests;

/// <summary>Only the server can answer it, and all that is asked after it waits.</summary>
public sealed class ServerQuestion : Module<Inventory>.Request
{
    public override bool allowOfflineExecution => false;

    protected override void Process(Inventory inventory) { }
}
