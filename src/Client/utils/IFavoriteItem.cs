/// <summary>Something that a developer can mark with a star, to find it first next time.</summary>
public interface IFavoriteItem
{
    string FavoriteKey { get; }

    bool FavoriteValue { get; set; }
}
