/*
 * Gives an object a settable string key, as BaseSharedModel does for records.
 */
namespace SharedModel;

public interface IIdentifiable
{
    string Id { get; set; }
}
