namespace Bandwagon.Platform;

/// <summary>Events that tell how the game is played, and values that the publisher sets from afar.</summary>
public interface IAnalytics
{
    /// <summary>Says what every event tells of the player besides its own values.</summary>
    void SetCommonPropsCallback(Func<Dictionary<string, object?>> callback);

    /// <summary>Sends what the callback says now.</summary>
    void UpdateCommonProps();

    /// <summary>Facts about the player that hold until they are changed.</summary>
    void GameUserUpdate(Dictionary<string, object?> props);

    void AddEvent(string collection, Dictionary<string, object?> map);

    /// <param name="collection">Its kind, or the token of a milestone.</param>
    /// <param name="jsonMap">Its values; null for a milestone, which has none.</param>
    void AddEvent(string collection, string? jsonMap);

    /// <summary>Marks the player, so that reports can leave him out.</summary>
    void AddFilterType(string filterType);

    /// <summary>What analytics know by themselves, such as "session_id"; "" for what they don't.</summary>
    string GetAutoStringProperty(string name);

    void StartPurchase(string productId, int quantity, Dictionary<string, object?> gameFields);

    /// <param name="resultCode">"SUCCESS" or "FAIL".</param>
    /// <param name="transactionId">Null for a purchase that failed.</param>
    /// <param name="gameFields">What the game tells of it.</param>
    /// <param name="dataSignature">The store's proof of it.</param>
    void FinishPurchase(string resultCode, string? transactionId, Dictionary<string, object?> gameFields, string? dataSignature = null);

    string GetResourceAsString(string resourceId, string attributeId, string defaultValue);

    int GetResourceAsInt(string resourceId, string attributeId, int defaultValue);
}
