namespace RateApp;

public enum ReviewErrorCode
{
    NoError,
    StoreNotFound,
    RequestFailed,
    LaunchFailed,
}

/// <summary>The store's review service. It tells of a failure by a code and throws nothing.</summary>
public interface IReviewClient
{
    Task<(ReviewErrorCode Error, object? Ticket)> RequestTicket();

    Task<ReviewErrorCode> Launch(object ticket);
}

/// <summary>For a device without a store.</summary>
internal sealed class AbsentReviewClient : IReviewClient
{
    public Task<(ReviewErrorCode Error, object? Ticket)> RequestTicket() => Task.FromResult<(ReviewErrorCode, object?)>((ReviewErrorCode.StoreNotFound, null));

    public Task<ReviewErrorCode> Launch(object ticket) => Task.FromResult(ReviewErrorCode.StoreNotFound);
}
