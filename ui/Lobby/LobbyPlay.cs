namespace MorvellanUI;

public sealed partial class LobbyPlay : LobbyPage;
