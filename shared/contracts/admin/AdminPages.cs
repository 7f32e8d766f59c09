namespace Corvane.Contracts;

/// <summary>The contents of a page of the administration tool, as an administrator has submitted it.</summary>
public sealed class PageSubmitModel
{
    public string? PageId { get; set; }
    public string? CallerControlId { get; set; }
    public string? PlayerId { get; set; }
    public PageSubmitModelItem?[]? Items { get; set; }

    /// <summary>The first item that belongs to the control with this id, or null if the control has no items.</summary>
    public PageSubmitModelItem? this[string? controlId]
    {
        get
        {
            ArgumentNullException.ThrowIfNull(Items);
            return Items.FirstOrDefault(item => item?.ControlId == controlId);
        }
    }

    public sealed class PageSubmitModelItem
    {
        public string? ControlId { get; set; }
        public string? Value { get; set; }
        public bool IsChanged { get; set; }
    }
}

/// <summary>The administrator who has submitted a page of the administration tool.</summary>
public sealed class UserAdminModel
{
    public Guid Id { get; set; }
    public string? Login { get; set; }
    public string? Email { get; set; }
    public string? FullName { get; set; }
    public IReadOnlyList<Permission>? Permissions { get; init; }
}

/// <summary>A permission of an administrator, identified by its name.</summary>
public sealed record Permission(string? Name);

public interface IAdminRequest
{
    PageSubmitModel? SubmitModel { get; set; }
    UserAdminModel? User { get; set; }
}

public interface IAdminResponse
{
    string? ResponseType { get; }
}

public interface IPlayerAdminRequest : IAdminRequest;

public interface IPlayerAdminResponse : IAdminResponse
{
    string? PlayerId { get; set; }
}

public interface IGlobalAdminRequest : IAdminRequest;

public interface IGlobalAdminResponse : IAdminResponse;
