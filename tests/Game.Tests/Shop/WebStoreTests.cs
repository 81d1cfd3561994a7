using System.Text.Json.Nodes;
using Xunit;

namespace Quillfen.Tests;

/// <summary>The publisher's store, which only the web has.</summary>
public class WebStoreTests
{
    const string PRODUCT = """
        { "name": "Gold", "game_title": "Bandwagon", "description": "20 gold", "id": 7, "game_id": "3", "identifier": "gold", "image_url": null, "price": 5, "tags": ["a", "b"] }
        """;

    [Fact]
    public void Products_are_read_as_the_backend_sends_them()
    {
        var product = MarravistaProductTypeConverter.Convert(JsonNode.Parse(PRODUCT))!.ToDictionary();
        Assert.Equal("gold|20 gold|Gold|Bandwagon|7|3||5|[\"a\",\"b\"]", string.Join('|', product.Values));
        using var log = new LogCapture();
        Assert.Null(MarravistaProductTypeConverter.Convert(JsonNode.Parse(PRODUCT.Replace("price", "prize"))));
        Assert.Null(MarravistaProductTypeConverter.Convert(JsonNode.Parse("5")));
        Assert.Equal(2, log.Lines.Count);
    }

    [Fact]
    public void Without_a_backend_it_ends_its_start_all_the_same()
    {
        using var game = new HeadlessGame().Start();
        var (store, failures) = (MarravistaVontsManager.instance, new List<string>());
        Assert.Equal(["gameId", "sku"], store.GetCloudScriptParameters(new() { ["gameId"] = 5, ["sku"] = "gold" }).Keys); // A guest has no name to tell.
        MarravistaVontsManager.productListRequestFailedEvent.Add(failures.Add);
        MarravistaVontsManager.purchaseFailedEvent.Add(failures.Add);
        store.StartStep(store.Initialize());
        store.OnMarravistaAPILoaded();
        store.RequestProductData([]);
        store.OnPurchaseProductResult("Success");
        game.Wait(1);
        Assert.Equal((true, 2), (store.initialized, failures.Count));
    }
}
