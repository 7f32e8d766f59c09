using Corvane.Modules;

namespace Corvane.Client.Tests;

/// <summary>A request that has no effect and that only the server can process. All later requests wait for its response.</summary>
public sealed class ServerQuestion : Module<Inventory>.Request
{
    public override bool allowOfflineExecution => false;

    protected override void Process(Inventory inventory) { }
}
