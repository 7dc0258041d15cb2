"""What the hero can buy and wear."""
