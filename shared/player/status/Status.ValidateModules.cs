namespace Corvane.Modules;

public sealed partial class Status
{
    /// <summary>Lets modules correct their state after a login. The client sends the names of the modules that need it.</summary>
    public sealed class ValidateModules : Request
    {
        public List<string>? validateList;
        public bool reconnecting;

        public override bool allowOfflineExecution => false;

        protected override void Process(Status status)
        {
            if (validateList == null || validateList.Count == 0)
                Fail("Module list is empty");

            foreach (string name in validateList!)
            {
                if (!Module.ModuleExists(name))
                    Fail($"No module {name}");
                if (Profile.current!.GetModule(name, readOnly: false) is IModuleValidate module)
                    module.Validate(reconnecting);
            }
        }
    }
}
