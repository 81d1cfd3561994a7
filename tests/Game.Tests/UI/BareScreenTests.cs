using Bandwagon.Engine;
using Xunit;

namespace Quillfen.Tests;

/// <summary>Downloaded templates can lack anything.</summary>
public sealed class BareScreenTests : IDisposable
{
    readonly HeadlessGame m_game = new HeadlessGame().Start();

    public void Dispose() => m_game.Dispose();

    [Fact]
    public void Every_class_of_a_screen_lives_and_dies_without_its_elements()
    {
        var classes = typeof(GameManager).Assembly.GetTypes().Where(type => type.IsSubclassOf(typeof(Component)) && !type.IsSubclassOf(typeof(Manager))
            && !type.IsAbstract && !type.Name.StartsWith(nameof(Gallery), StringComparison.Ordinal));
        foreach (var type in classes)
        {
            var screen = new SceneObject(type.Name).AddComponent(type);
            m_game.Wait(0.2);
            screen.Object.Destroy();
            m_game.Wait(0.1);
        }
        Assert.DoesNotContain(Log.Entries, entry => entry.Kind == LogKind.Exception);
    }

    [Fact]
    public void A_question_without_its_words_can_still_be_answered()
    {
        using var templates = new TestTemplates("ConfirmDialog ConfirmDialog .popup\n  acceptButton .green onClick=OnAcceptButtonClick");
        var isAccepted = false;
        var dialog = DialogHelper.DisplayConfirm(new() { messageText = "Really?", acceptButtonCallback = () => isAccepted = true })!;
        m_game.Wait(1);

        dialog.acceptButton.Click();

        Assert.True(isAccepted);
        Assert.Empty(m_game.Errors);
        Assert.Contains("ConfirmDialog on ConfirmDialog has no messageText.", Log.Entries.Select(entry => entry.Message));
    }
}
