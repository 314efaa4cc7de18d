/// <summary>The tables of game data of one context.</summary>
public sealed class Content;
