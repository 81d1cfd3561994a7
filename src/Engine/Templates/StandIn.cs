namespace Bandwagon.Engine;

/// <summary>Stands where a template is missing or can't be read, plain to see, so that the game goes on.</summary>
public sealed class StandIn : Graphic
{
    /// <summary>Name of what is missing.</summary>
    public string Missing = "";

    protected internal override void OnCreate() => Object.AddComponent<Text>(t => t.Value = Missing);

    public override void Draw(SKCanvas canvas, Vector2 size) => new MissingSprite(Missing).Paint(canvas, size, 0);
}
