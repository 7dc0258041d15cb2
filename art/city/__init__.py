"""Buildings and street furniture."""
