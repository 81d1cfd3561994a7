namespace Quillfen;

/// <summary>Where a <see cref="ShopSection"/> stands: on the shop's page, or in a dialog of its own.</summary>
public interface IShopCounter
{
    /// <summary>In front of the offers, for the stars that a purchase throws.</summary>
    SceneObject pfxLayer { get; }

    /// <summary>The player looks at it.</summary>
    bool isInView { get; }

    /// <summary>The coin that the player has chosen: "Premium" or "Contract".</summary>
    string GetSelectedResource();
}
